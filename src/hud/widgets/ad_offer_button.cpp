/*
 * Fades an advert button in and out as its schedule demands. Step runs _schedule and starts an
 * animation only when its answer differs from _isShown. Moves and answers reach the schedule
 * through an event, so a click alone doesn't take the button away.
 */
#include "hud/widgets/ad_offer_button.h"

#include "app/events/event_manager.h"
#include "data/player_settings.h"
#include "engine/basics/random.h"
#include "engine/machine/platform.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "services/vostrel_ads_manager.h"
#include "shop/offers/watch_ad_offer_popup_script.h"
#include "story/tips/arrow_script.h"
#include "story/tips/tip_placement.h"
#include "story/tips/tips.h"

namespace {

constexpr float FADE_TIME = 0.5f;
constexpr std::string_view kTip = "Tutorial_82";

}  // namespace

void AdOfferButton::Created() {
  _schedule = {Player().CurrentLevelNumber, Player().IsCurrentLevelSaved(), GameRandom()};
  _content = Find("ButtonAdOffer");
  On("ButtonAdOfferOnClick", [this] { AdOfferButtonOnClick(); });
  _events.On(EventManager::OnAdOfferTimerUpdateNeeded, [this](const EventData& data) {
    // One event has two meanings: with startTimer the offer was answered, otherwise it carries the
    // count of moves.
    data.Has("startTimer") ? _schedule.OnAnswered() : _schedule.OnMove(data.Get<int>("movesCount"));
  });
  _events.On(EventManager::OnTutorialCloseNeededEvent, [this](const EventData& data) {
    // The arrow goes with its tip, so the other methods only close the tip.
    if (_goldenArrow && data.Get<std::string>("id") == kTip) Scenes().Destroy(_goldenArrow.Get());
  });
}

void AdOfferButton::Step(float seconds) {
  _schedule.Run(seconds, [] {
    return TheDevice().isOnline() && VostrelAdsManager::Instance()->IsRewardedReady();
  });
  if (_schedule.IsOffered() == _isShown) return;
  _isShown = !_isShown;
  // Otherwise an unfinished fade-out could still switch off the content after it has come back.
  CancelTweens(_content.Get());
  _isShown ? PlayAppearAnim() : Disappear();
}

void AdOfferButton::PlayAppearAnim() {
  _content->SetActive(true);
  FadeGroupTo(_content.Get(), 1, FADE_TIME);
  if (!ShowTip(kTip, {.at = _content.Get()})) return;
  ArrowScript* arrow = ArrowScript::Make("YellowArrowPrefabTutorial");
  if (!arrow) return;
  _goldenArrow = &arrow->GetObject();
  _goldenArrow->SetName("arrow_Tutor82");
  arrow->AttachToObject(_content.Get(), {0, -50}, kBelow);
}

void AdOfferButton::Disappear() {
  if (_goldenArrow) CloseTip(kTip);
  FadeGroupTo(_content.Get(), 0, FADE_TIME).Then([this] { _content->SetActive(false); });
}

void AdOfferButton::AdOfferButtonOnClick() {
  // _isShown is already false while the button fades out, so a late click does nothing.
  if (!_isShown || Player().TimeStop) return;
  if (_goldenArrow) {
    MarkTipSeenForGood(kTip);
    CloseTip(kTip);
  }
  WatchAdOfferPopupScript::Open();
}
