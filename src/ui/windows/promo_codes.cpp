#include "ui/windows/promo_codes.h"

#include <algorithm>
#include <cctype>

#include "app/services.h"
#include "data/game_data.h"
#include "data/user_data.h"
#include "engine/basics/lists.h"
#include "engine/basics/log.h"
#include "engine/files/named_fields.h"
#include "engine/machine/platform.h"

// ---- Service codes

std::span<const EnumName> NamesOf(ServiceCode::Action) {
  static constexpr EnumName names[] = {
      {"UploadSave", 1},    {"DownloadSave", 2}, {"CloudRollback", 3}, {"RestoreBackupVersion", 4},
      {"RestoreBackup", 5}, {"MillStreak", 6},   {"LevelJump", 7}};
  return names;
}

void ServiceCode::Fields(FieldVisitor& field) {
  FIELDS(action, code, isWhole);
}

void ServiceCodes::Fields(FieldVisitor& field) {
  FIELDS(codes, saveUploadAddress, saveFilesAddress);
}

ServiceCode::Action ServiceCodes::Match(std::string_view typed) const {
  const std::string text = LowerCase(typed);
  for (const ServiceCode& code : codes) {
    if (code.code.empty()) continue;
    if (code.isWhole ? text == code.code : text.starts_with(code.code)) return code.action;
  }
  return ServiceCode::Action::None;
}

std::string AddressOfSave(const ServiceCodes& codes, std::string_view typed) {
  const std::size_t start = typed.find('=') + 1;
  const std::string_view name = typed.substr(start, typed.find('=', start) - start);
  const auto isPlain = [](unsigned char c) { return std::isalnum(c) || c == '-' || c == '_'; };
  if (codes.saveFilesAddress.empty() || !std::ranges::all_of(name, isPlain)) return {};
  const bool hasScheme = codes.saveFilesAddress.find("://") != std::string::npos;
  return (hasScheme ? "" : "https://") + codes.saveFilesAddress + std::string(name) + ".die";
}

bool MaximizeMillStreak(UserData& player) {
  if (std::exchange(player.MaximizeMillPromocodeUsed, true)) return false;
  player.conversionDay = 10;
  player.lastLoginDateTicksForConversion = LocalTicks();
  return true;
}

bool JumpToLevel(UserData& player) {
  if (std::exchange(player.CustomUserProgress, true)) return false;
  player.CurrentLevelNumber = 55;
  player.Gem = 50;
  for (const auto resource : {ResourceType::Gold, ResourceType::Wood, ResourceType::Stone}) {
    player.Resources[resource] = 5000;
  }
  return true;
}

// ---- Codes for everybody

namespace {

void GiveTreasurePacks(const ShopItemData& pack, int amount, UserData& player) {
  for (int i = 0; i < amount; ++i) {
    player.AddGems(amount * pack.Gem);
    player.AddItem(ItemType::Gold, amount * pack.Gold);
    player.AddResourceEvent(ResourceType::Gold);
    player.AddItem(ItemType::Stone, amount * pack.Stone);
    player.AddResourceEvent(ResourceType::Stone);
    player.AddItem(ItemType::Wood, amount * pack.Wood);
    player.AddResourceEvent(ResourceType::Wood);
    player.AddItem(ItemType::refill_powerup, amount * pack.RefillPowerup);
    player.AddItem(ItemType::refill_timer, amount * pack.RefillTimer);
  }
}

constexpr ShopItemType kGemPacks[] = {ShopItemType::BagOfGems,   ShopItemType::SatchelOfGems,
                                      ShopItemType::BoxOfGems,   ShopItemType::CrateOfGems,
                                      ShopItemType::ChestOfGems, ShopItemType::TrunkOfGems,
                                      ShopItemType::VaultOfGems};

// Returns false if codes can't give that item.
bool GiveShopItem(const RedeemItem& entry, const GameData& catalogue, UserData& player) {
  const EnumName* type = FindEnumName(NamesOf(ShopItemType{}), entry.Item);
  const ShopItemData* item =
      type ? catalogue.XMLshopItemsData.Find(static_cast<ShopItemType>(type->value)) : nullptr;
  if (!item) {
    LogError("Promo code with specific item is not used because the is null item: {}", entry.Item);
    return false;
  }
  const int amount = entry.Amount == 0 ? 1 : entry.Amount;
  const auto kind = static_cast<ShopItemType>(type->value);
  if (GameData::IsTreasurePack(kind)) {
    GiveTreasurePacks(*item, amount, player);
  } else if (std::ranges::find(kGemPacks, kind) != std::end(kGemPacks)) {
    player.AddGems(amount * item->Gem);
  } else {
    LogWarning("No promo code gives a {}", entry.Item);
    return false;
  }
  return true;
}

bool Give(const RedeemItem& entry, const GameData& catalogue, UserData& player) {
  if (!entry.Item.empty()) return GiveShopItem(entry, catalogue, player);
  player.AddGems(entry.Amount);
  return entry.Amount > 0;
}

}  // namespace

std::string_view RedeemPromoCode(std::string_view typed, const GameData& catalogue,
                                 UserData& player) {
  const std::string text = LowerCase(typed);
  const auto isTyped = [&text](const std::string& code) { return LowerCase(code) == text; };
  const auto entry = std::ranges::find_if(catalogue.RedeemData, isTyped, &RedeemItem::Code);
  if (entry == catalogue.RedeemData.end()) return "PromocodeIncorrect";
  if (std::ranges::any_of(player.RedeemedCodes, isTyped)) return "PromocodeRedeemed";

  const bool removesAdverts = entry->Ads == 1;
  if (!Give(*entry, catalogue, player) && !removesAdverts) return "PromocodeIncorrect";
  if (removesAdverts) player.ShowAds = false;
  player.RedeemedCodes.push_back(entry->Code);
  TheServices().analytics->Report("promo_code_redeemed", {{"code", entry->Code}});
  return "PromocodeSuccess";
}
