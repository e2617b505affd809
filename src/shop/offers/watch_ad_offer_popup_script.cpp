/*
 * Lets the player open a gift box during a level by watching an advert, then shows what was
 * inside. A watched advert leads to AwardGift, which draws, claims and saves the gift; the box
 * animation and the second window only display it. The offer timer restarts both when the player
 * declines and when the box starts to open. Each of the two windows takes its own time stop on
 * opening.
 */
#include "shop/offers/watch_ad_offer_popup_script.h"

#include <utility>

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "app/localization/lower_case.h"
#include "board/match_board_data.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/basics/utf8.h"
#include "engine/files/resources.h"
#include "services/vostrel_ads_manager.h"
#include "shop/rewards/gift_box.h"
#include "ui/pieces/pulse.h"
#include "ui/ui_button.h"

namespace {

constexpr float kOpenGiftSeconds = 5;

void RestartOfferTimer() {
  EventManager::OnAdOfferTimerUpdateNeeded.Call({{"startTimer", true}});
}

AdGift AwardGift(MatchBoardData& level) {
  const AdGift gift = DrawAdGift(Player(), level, GameRandom());
  for (const AdReward& reward : gift) ClaimAdReward(reward, Player(), level);
  ++Catalogue().MidLevelAdRewardsCount;
  // Comes last, after both claims and the raised count.
  Settings().Save();
  return gift;
}

struct Look {
  std::string picture, text;
};

Look LookOf(const AdReward& reward) {
  const std::string resource(NameOf(reward.resource));
  switch (reward.type) {
    case AdReward::Type::DoubleResources: {
      const std::string minutes = Localer::GetText("OutOfTime_5min", reward.amount);
      // NextLetter moves the offset past the first letter of the translation, whatever its length
      // in UTF-8. From "+5 min" the text becomes "5 min 2x" and the name of the resource. An empty
      // translation has no letter to skip, so the offset stays 0.
      std::size_t afterPlus = 0;
      if (!minutes.empty()) NextLetter(minutes, afterPlus);
      return {"offers/double_" + LowerCase(resource),
              minutes.substr(afterPlus) + " 2x " + Localer::GetText(resource)};
    }
    case AdReward::Type::Resources:
      return {resource, fmt::format("{} {}", Localer::GetText(resource), reward.amount)};
    case AdReward::Type::PowerUpRefill: {
      // The picture for Boots is "Insta_jump"; other power-ups use their own name in lower case.
      const bool isJump = reward.powerUp == PowerUpType::Boots;
      return {"Insta_" + (isJump ? "jump" : LowerCase(NameOf(reward.powerUp))),
              Localer::GetText("Refilled")};
    }
    case AdReward::Type::BonusMoves:
      return {"offers/counter_bar_icon_empty", Localer::GetText("PlusBonusMoves", reward.amount)};
    default:
      return {"Gem", fmt::format("{} {}", Localer::GetText("Gems"), reward.amount)};
  }
}

}  // namespace

// ---- The offer

void WatchAdOfferPopupScript::Open() {
  auto* popUp = MakeWindow<WatchAdOfferPopupScript>("Prefabs/UI/ad_offer/WatchAdOfferPopup");
  if (!popUp) return;
  popUp->_timeStop.Take();
  popUp->Show();
}

void WatchAdOfferPopupScript::Created() {
  ShopWindow::Created();
  OnButton("ButtonWatchAd", [this] { WatchAdButtonOnClick(); });
  OnButton("ButtonNoThanks", [this] { NoThanksButtonOnClick(); });
  OnBack([this] { NoThanksButtonOnClick(); });
}

void WatchAdOfferPopupScript::WatchAdButtonOnClick() {
  // The gift is granted even if the pop-up is gone by the time the advert ends, since only the
  // animation needs the window. Without a board there is nothing to claim the rewards on, so the
  // answer is dropped.
  const auto outcome = [popUp = Ref(this)](bool isWatched) {
    const auto& level = Player().MatchBoardData();
    if (!isWatched || !level) return;
    const AdGift gift = AwardGift(*level);
    if (popUp) popUp->GiftBoxAnimation(gift);
  };
  VostrelAdsManager::Instance()->ShowRewardedAd(outcome, AdOrigin::MidLevelGift, _tryIndex++);
}

void WatchAdOfferPopupScript::NoThanksButtonOnClick() {
  // Back still reaches this handler after the buttons are hidden, so the flag keeps the window up
  // until the gift is shown.
  if (_isOpening) return;
  RestartOfferTimer();
  Hide();
}

void WatchAdOfferPopupScript::GiftBoxAnimation(const AdGift& gift) {
  _isOpening = true;
  RestartOfferTimer();
  Part("ButtonWatchAd")->SetActive(false);
  Part("ButtonNoThanks")->SetActive(false);
  SetText("Text", Localer::GetText("AdOffer.Opening"));
  Part<GiftBox>("GiftBox")->Open();
  // The shake takes 1 second and kOpenGiftSeconds adds 5, so the gift appears 6 seconds after the
  // box starts to move. The gift is captured by copy because the parameter refers to a local of
  // the advert's callback.
  After(GiftBox::kShakeTime + kOpenGiftSeconds, [this, gift] {
    AdOfferRewardScript::Open(gift);
    Hide();
  });
}

// ---- The gift

void AdOfferRewardScript::Open(const AdGift& gift) {
  // Done before the window is made, so that the counters are told even if no window comes of it.
  TellCountersOf(gift);
  auto* popUp = MakeWindow<AdOfferRewardScript>("Prefabs/UI/ad_offer/AdOfferRewardPopup");
  if (!popUp) return;
  popUp->AddRewardInfo(gift[0], *popUp->Part("Reward1"));
  popUp->AddRewardInfo(gift[1], *popUp->Part("Reward2"));
  popUp->_timeStop.Take();
  popUp->Show();
}

void AdOfferRewardScript::Created() {
  ShopWindow::Created();
  StartPulse(&OnButton("ButtonClaim", [this] { ClaimButtonOnClick(); })->GetObject(), 1.15f);
  OnBack([this] { ClaimButtonOnClick(); });
}

void AdOfferRewardScript::AddRewardInfo(const AdReward& reward, Object& card) {
  const Look look = LookOf(reward);
  // Only bonus moves have their number written over the icon; for other rewards that label is
  // cleared.
  const bool isMoves = reward.type == AdReward::Type::BonusMoves;
  card.Find("Icon")->Get<Image>()->SetSprite(Resources().GetSprite("art/items/" + look.picture));
  card.Find("IconText")->Get<Label>()->SetText(isMoves ? std::to_string(reward.amount) : "");
  card.Find("Text")->Get<Label>()->SetText(look.text);
}

void AdOfferRewardScript::ClaimButtonOnClick() {
  MusicManager::PlaySingleSound("rewarding_chime_50");
  Hide();
}
