#include "shop/shelf/item_slot_ui_controller.h"

#include <utility>

#include "app/audio/music_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "engine/ui/controls.h"
#include "services/vostrel_analytics_wrapper.h"
#include "shop/rewards/reward_list.h"
#include "shop/sales/sales.h"
#include "shop/shelf/shop_ui_controller.h"
#include "shop/store/purchase_windows.h"
#include "shop/store/vostrel_iap_manager.h"
#include "story/tips/tips.h"
#include "ui/pieces/fly_picture.h"

void ItemSlotUIController::InitItemSlot(ShopItemType type, ShopUIController& shop) {
  _type = type;
  _shop = &shop;
  Find<Image>("DescriptionImage")->SetSprite(PictureOf(type));
  Get<Button>()->OnClick([this] { Buy(); });
  ReInit();
}

ShopItemData ItemSlotUIController::Offer() const {
  ShopItemData offer = OfferOnShelf(_type);
  if (_isGift) {
    offer.ReducedPrice = 0;
    offer.ReducedMarketItem = kTutorialBag;
  }
  return offer;
}

void ItemSlotUIController::GiveAwayOnce() {
  _isGift = true;
  ReInit();
}

void ItemSlotUIController::ReInit() {
  _shown = Offer();
  const bool isPack = GameData::IsTreasurePack(_type);
  const std::string price = VostrelIAPManager::Instance()->GetLocalPriceByItemName(_shown);
  Find<Label>("NameText")->SetText(TitleOf(_type));
  Find<Label>("CostText")->SetText(IsReduced(_shown) ? "<s>" + price + "</s>" : price);
  Find<Label>("GemsText")->SetText(fmt::format("{}{}", isPack ? "" : "+", _shown.Gem));
  Find("RemoveAds")->SetActive(_shown.RemoveAds);
  ShowBadge();
  if (!isPack) return;
  ShopItemData rest = _shown;
  rest.Gem = rest.RefillPowerup = rest.RefillTimer = 0;
  Find<RewardList>("Resources")->Show(RewardsOf(rest));
  Find<RewardList>("Refills")->Show({{DailyRewardType::DRT_Refill_PowerUp, _shown.RefillPowerup},
                                     {DailyRewardType::DRT_Refill_Timer, _shown.RefillTimer}},
                                    RewardList::Words::AmountAndName);
}

void ItemSlotUIController::ShowBadge() {
  const bool isReduced = IsReduced(_shown);
  Find("SaleBadge")->SetActive(isReduced);
  Find("Badge")->SetActive(!isReduced && (_shown.BestDeal || _shown.MostPopular));
  Find<Label>("Badge")->SetText(Localer::GetText(_shown.MostPopular ? "MostPopular" : "BestDeal"));
  if (!isReduced) return;
  Find<Label>("SaleBadge")
      ->SetText(VostrelIAPManager::Instance()->GetLocalPriceByItemName(_shown, true));
}

void ItemSlotUIController::Buy() {
  if (!GameManager::Flow().IsClickAllowed(Name())) return;
  if (_tapped.IsRunning()) return;  // a double tap counts once
  _tapped = After(UIConsts::ANTI_MULTI_CKLICK_TIMEOUT, [] {});
  MusicManager::PlaySound("button_click");
  // If the price has changed since it was shown, show the new one before anything is charged.
  const ShopItemData offer = Offer();
  if (offer.ReducedPrice != _shown.ReducedPrice || offer.Cost != _shown.Cost) return ReInit();
  const auto outcome = [slot = Ref(this), offer](bool isBought) {
    if (isBought && slot) slot->ShowReward(offer);
  };
  VostrelIAPManager::Instance()->OnPurchaseItem(outcome, offer);
}

void ItemSlotUIController::ShowReward(const ShopItemData& bought) {
  if (std::exchange(_isGift, false)) {
    VostrelAnalyticsWrapper::SimpleProgression(std::string(kTutorialBag));
    for (const auto tip : {TutorialConsts::TUTORIAL_48, TutorialConsts::TUTORIAL_49}) CloseTip(tip);
    Player().AddAnalyticsEvent("zz_006_070_tap_bagofgems");
  }
  ReInit();
  MusicManager::PlaySound("buy_item_from_shop");
  if (IsFree(bought)) return CollectRewardAnim();
  _shop->StayOpenFor(ShopRewardScript::ShowReward(bought, [slot = Ref(this)] {
    if (slot) slot->CollectRewardAnim();
  }));
}

void ItemSlotUIController::CollectRewardAnim() const {
  FlyPicture(*Find("DescriptionImage"), DockOf(DailyRewardType::DRT_Gem));
  TellCounters();
}
