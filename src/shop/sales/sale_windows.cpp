/*
 * Fills and runs the sale windows: one for the flash sale, and one that is a timed sale or, within
 * a level, the super sale. OpenForm gathers the offer and hands it to the shared ShowItem and
 * ShowPrices, and Step updates the countdown, which closes the window when it reaches zero. Buy
 * starts a purchase, and its callback plays the collecting animation only on success.
 */
#include "shop/sales/sale_windows.h"

#include <algorithm>

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "board/match_board_data.h"
#include "data/player_settings.h"
#include "data/remote_tuning.h"
#include "engine/machine/platform.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/image.h"
#include "shop/rewards/reward_list.h"
#include "shop/sales/sales.h"
#include "shop/store/vostrel_iap_manager.h"
#include "ui/pieces/countdown_text.h"
#include "ui/pieces/fly_picture.h"
#include "ui/pieces/pulse.h"

namespace {

std::string PriceOf(const ShopItemData& offer, bool isReduced = false) {
  return VostrelIAPManager::Instance()->GetLocalPriceByItemName(offer, isReduced);
}

// From the middle of the screen: the window may be closed when the store answers.
void CollectRewardAnim(ShopItemType type) {
  MusicManager::PlaySound("buy_item_from_shop");
  FlyPicture(PictureOf(type), {260, 260}, TheDevice().ScreenSize() * 0.5f,
             DockOf(DailyRewardType::DRT_Gem));
}

}  // namespace

void SaleWindow::ShowItem(const ShopItemData& item, const Rewards& besidesGems, bool withNames) {
  Part<Image>("DescriptionImage")->SetSprite(PictureOf(item.Id));
  SetText("NameText", TitleOf(item.Id));
  SetText("Gems", fmt::format("{}{}", GameData::IsTreasurePack(item.Id) ? "" : "+", item.Gem));
  // Just one of the two lists is shown, as withNames decides, and neither if the offer has nothing
  // besides gems.
  Part("Bonuses")->SetActive(!besidesGems.empty() && !withNames);
  Part("NamedBonuses")->SetActive(!besidesGems.empty() && withNames);
  Part<RewardList>(withNames ? "NamedBonuses" : "Bonuses")
      ->Show(besidesGems, withNames ? RewardList::Words::AmountAndName : RewardList::Words::Amount);
}

// A discount of 0 blanks the old price and hides the label, so callers pass 0 for an offer at full
// price.
void SaleWindow::ShowPrices(const std::string& old, const std::string& now, int discount) {
  SetText("OldPrice", discount > 0 ? "<s>" + old + "</s>" : "");
  SetText("PriceNow", now);
  Part("DiscountLabel")->SetActive(discount > 0);
  SetText("DropOff", Localer::GetText("FlashSaleDropOff", discount));
  StartPulse(Part("PriceNow").Get(), 1.15f, 1, Ease::OutCubic);
}

void SaleWindow::ShowTimeLeft(std::int64_t ticks) {
  SetText("CounterText", CountdownText(ticks));
  if (ticks <= 0) Hide();
}

// ---- The flash sale

void FlashSaleWindowUIController::Created() {
  SaleWindow::Created();
  OnClose([this] { Hide(); });
  On("RaycastBlockerOnClick", [this] { Hide(); });
  OnButton("ButtonBuy", [this] { Buy(); });
}

bool FlashSaleWindowUIController::OpenForm(const EventData& request) {
  // The ordinary box supplies the picture, the title and the old price, while its gems are
  // replaced by those of the sale.
  ShopItemData box = OfferOnShelf(ShopItemType::BoxOfGems);
  box.Gem = FlashSaleOffer().Gem;
  ShowItem(box, {}, false);
  ShowPrices(PriceOf(box), PriceOf(FlashSaleOffer()), FlashSaleDiscount());
  return SaleWindow::OpenForm(request);
}

void FlashSaleWindowUIController::Step(float) {
  ShowTimeLeft(FlashSaleTicksLeft());
}

void FlashSaleWindowUIController::Buy() {
  // Captures nothing of the window, which hides itself as soon as the purchase has been started.
  const auto outcome = [](bool isBought) {
    if (isBought) CollectRewardAnim(ShopItemType::BoxOfGems);
  };
  VostrelIAPManager::Instance()->OnPurchaseItem(outcome, FlashSaleOffer());
  EventManager::OnShowFlashSale.Call();
  Hide();
}

// ---- Timed sales and the super sale

void TimedSaleWindowUIController::Created() {
  SaleWindow::Created();
  OnClose([this] { Close(false); });
  // A tap beside the window dismisses a timed sale, but the super sale ignores it.
  On("RaycastBlockerOnClick", [this] {
    if (!_isSuperSale) Hide();
  });
  OnButton("ButtonBuy", [this] { Buy(); });
}

bool TimedSaleWindowUIController::OpenForm(const EventData& request) {
  _isSuperSale = GameManager::Flow().GetCurrentScene() == UIConsts::SCENE_ID::VAZUR3;
  _item = request.Get<TimedSaleItem>("item");
  VostrelIAPManager::Instance()->InitializeNewProduct(ProductIdOf(_item));
  SetText("Title", Localer::GetText(_isSuperSale ? "Sale.Super" : "Sale.Timed"));
  Part("Narrator")->SetActive(!_isSuperSale);
  Part("SuperSaleTextsContainer")->SetActive(_isSuperSale);
  // Shown only during the last day of a timed sale: with 30 hours left it stays hidden, with 23 it
  // appears.
  Part("Counter")->SetActive(!_isSuperSale && TimedSaleTicksLeft(_item) < kTicksPerDay);

  const ShopItemData offer = OfferOf(_item);
  ShowItem(offer, ShownBonuses(offer), _isSuperSale && !GameData::IsTreasurePack(offer.Id));
  // Without a reduction both calls ask for the same price, and the discount of 0 then hides the
  // old one.
  ShowPrices(PriceOf(offer), PriceOf(offer, IsReduced(offer)),
             IsReduced(offer) ? DiscountOf(_item) : 0);
  return SaleWindow::OpenForm(request);
}

Rewards TimedSaleWindowUIController::ShownBonuses(const ShopItemData& offer) const {
  ShopItemData shown = offer;
  // Gems have a label of their own, so they are cleared in the copy to keep them out of the bonus
  // list.
  shown.Gem = 0;
  if (GameData::IsTreasurePack(offer.Id)) return RewardsOf(shown);
  if (!_isSuperSale && !QRemoteTuningVariables::TimedSalesBonus) return {};
  // The line has room for one resource.
  if (shown.Wood > 0) shown.Stone = 0;
  // Wood goes before stone, and stone before gold. An offer with 5 wood, 3 stone and 2 gold lists
  // only the wood, along with its refills.
  if (shown.Wood > 0 || shown.Stone > 0) shown.Gold = 0;
  return RewardsOf(shown);
}

void TimedSaleWindowUIController::OnShowed() {
  if (_isSuperSale && Player().MatchBoardData()) ++Player().MatchBoardData()->OutOfMovesCount;
}

void TimedSaleWindowUIController::Step(float) {
  if (!_isSuperSale) ShowTimeLeft(TimedSaleTicksLeft(_item));
}

void TimedSaleWindowUIController::Buy() {
  // The type is copied because the window, and _item with it, may be gone when the store answers.
  const auto outcome = [window = Ref(this), type = _item.ShopItemType](bool isBought) {
    if (window) window->Close(isBought);
    if (isBought) {
      // Cleared before OnShowFlashSale is raised, so that its listeners see the new end time.
      Player().FlashSaleEndTime = 0;
      CollectRewardAnim(type);
    }
    EventManager::OnShowFlashSale.Call();
  };
  VostrelIAPManager::Instance()->OnPurchaseItem(outcome, OfferOf(_item),
                                                _isSuperSale ? Player().CurrentLevelNumber : 0);
}

void TimedSaleWindowUIController::Close(bool isBought) {
  // Returns before the next window can open, so closing during a slide doesn't bring it up early.
  if (IsSliding()) return;
  Hide();
  // Leaving the super sale without buying leads to the out-of-time window; a purchase doesn't.
  if (_isSuperSale && !isBought) OpenWindow(FORM_ID::OUT_OF_TIME_WINDOW);
}
