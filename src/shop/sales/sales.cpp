#include "shop/sales/sales.h"

#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "data/waits.h"
#include "engine/files/resources.h"
#include "engine/machine/platform.h"
#include "story/tips/tips.h"

namespace {

constexpr std::int64_t kFlashSaleTicks = 3600 * kTicksPerSecond;

ShopItemData AtFullPrice(ShopItemType type) {
  const GameData& data = Catalogue();
  ShopItemData item =
      (type == ShopItemType::FlashSale ? data.FlashSaleData : data.XMLshopItemsData).Get(type);
  item.Id = type;
  item.ReducedPrice = -1;
  return item;
}

// The contents of a treasure pack never change.
void AddBonuses(ShopItemData& offer, const TimedSaleItem& sale) {
  if (GameData::IsTreasurePack(offer.Id)) return;
  if (sale.Gold > 0) offer.Gold = sale.Gold;
  if (sale.Stone > 0) offer.Stone = sale.Stone;
  if (sale.Wood > 0) offer.Wood = sale.Wood;
  if (sale.RefillPowerup > 0) offer.RefillPowerup = sale.RefillPowerup;
  if (sale.RefillTimer > 0) offer.RefillTimer = sale.RefillTimer;
}

}  // namespace

ShopItemData OfferOf(const TimedSaleItem& sale) {
  ShopItemData offer = AtFullPrice(sale.ShopItemType);
  const bool isGift = sale.CostNew <= 0;
  // Only a timed sale gives something away, and only once.
  const std::string taken = "Taken" + TimedSaleKey(sale);
  if (isGift && (sale.EndTimestamp <= 0 || Player().IsTimedSaleShown(taken))) return offer;
  offer.ReducedPrice = isGift ? 0 : sale.CostNew;
  offer.ReducedMarketItem = isGift ? taken : sale.MarketItemName;
  AddBonuses(offer, sale);
  return offer;
}

std::vector<TimedSaleItem> CurrentTimedSales() {
  std::vector<TimedSaleItem> sales = Catalogue().GetActiveTimedSales(0);
  std::erase_if(sales, [](const TimedSaleItem& sale) { return !IsReduced(OfferOf(sale)); });
  return sales;
}

ShopItemData OfferOnShelf(ShopItemType type) {
  ShopItemData offer = AtFullPrice(type);
  if (type == ShopItemType::BoxOfGems && FlashSaleTicksLeft() > 0 && FlashSaleOffer().Cost > 0) {
    offer.ReducedPrice = FlashSaleOffer().Cost;
    offer.ReducedMarketItem = NameOf(ShopItemType::FlashSale);
  }
  for (const TimedSaleItem& sale : CurrentTimedSales()) {
    if (sale.ShopItemType == type) return OfferOf(sale);
  }
  return offer;
}

std::optional<ShopItemData> ContentsOfProduct(std::string_view name) {
  const auto type = EnumFromName<ShopItemType>(name);
  if (type != ShopItemType::None) return AtFullPrice(type);
  for (const TimedSaleItem& sale : Catalogue().TimedSaleItems) {
    if (sale.MarketItemName == name) return OfferOf(sale);
  }
  for (const TimedSaleItem& sale : Catalogue().SuperSaleItems) {
    if (sale.MarketItemName == name) return OfferOf(sale);
  }
  return std::nullopt;
}

// ---- The flash sale

void StartFlashSale() {
  if (FlashSaleTicksLeft() > 0) return;
  Player().FlashSaleEndTime = LocalTicks() + kFlashSaleTicks;
  EventManager::OnShowFlashSale.Call();
}

std::int64_t FlashSaleTicksLeft() {
  return TicksLeft(Player().FlashSaleEndTime, kFlashSaleTicks);
}

ShopItemData FlashSaleOffer() {
  return AtFullPrice(ShopItemType::FlashSale);
}

int FlashSaleDiscount() {
  TimedSaleItem sale;
  sale.ShopItemType = ShopItemType::BoxOfGems;
  sale.CostNew = FlashSaleOffer().Cost;
  return DiscountOf(sale);
}

bool IsShopLessonDue() {
  constexpr int kFirstLevel = 7;
  const UserData& player = Player();
  return player.Tutorials && player.CurrentLevelNumber >= kFirstLevel && player.SavedLevel == -1 &&
         !player.player_bought_inapp && !WasTipSeen(TutorialConsts::TUTORIAL_51);
}

bool IsShopGiftWaiting() {
  return IsShopLessonDue() && !Player().IsTimedSaleShown(kTutorialBag);
}

// ---- Timed sales

std::int64_t TimedSaleTicksLeft(const TimedSaleItem& sale) {
  return sale.EndTimestamp - UniversalTicks();
}

std::string TimedSaleKey(const TimedSaleItem& sale) {
  return fmt::format("{}{}", NameOf(sale.ShopItemType), sale.StartTimestamp);
}

std::string ProductIdOf(const TimedSaleItem& sale) {
  return "com.thornvex.vazur3.revude.revavodiv." + sale.MarketItemName;
}

int DiscountOf(const TimedSaleItem& sale) {
  const float full = AtFullPrice(sale.ShopItemType).Cost;
  return full > 0 ? static_cast<int>((1 - sale.CostNew / full) * 100) : 0;
}

// ---- Looks

SpriteRef PictureOf(ShopItemType type) {
  return Resources().GetSprite(fmt::format("art/items/shop/{}", NameOf(type)));
}

std::string TitleOf(ShopItemType type) {
  return Localer::GetText(fmt::format("ShopItemName{}", NameOf(type)));
}
