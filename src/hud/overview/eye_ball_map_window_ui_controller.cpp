#include "hud/overview/eye_ball_map_window_ui_controller.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/player_settings.h"
#include "data/waits.h"
#include "engine/machine/platform.h"
#include "engine/time/clock_stop.h"
#include "hud/overview/map_picture.h"
#include "services/vostrel_ads_manager.h"
#include "services/vostrel_analytics_wrapper.h"
#include "story/tips/tips.h"
#include "ui/pieces/price.h"
#include "ui/ui_button.h"

namespace {

constexpr int kLessonLevel = 8;
constexpr auto kTip = TutorialConsts::TUTORIAL_34;
// While the offer is shown, the map is smaller and above it.
constexpr Vec2 kPlaceAboveOffer{0, 122};
constexpr float kScaleAboveOffer = 0.7f;

// The board and the docks around it are hidden while the map is open.
void ShowLevel(bool isShown) {
  (isShown ? EventManager::OnSlideInPanelsEvent : EventManager::OnSlideOutPanelsEvent).Call();
  EventManager::OnEyeBallClickEvent.Call(isShown ? EventData{} : EventData{{"clicked", true}});
}

void UnlockMap() {
  Player().UnlockMapFreeButton = Player().EyeBallMapOpened = true;
  EventManager::OnRuneMapUnlock.Call();
}

}  // namespace

bool IsAdvertRevealDue(UserData& player) {
  return TicksSince(player.lastMapDateTicks) >=
         Consts::ADD_FOR_EYEMAP_TIME * 3600 * kTicksPerSecond;
}

void EyeBallMapWindowUIController::Created() {
  MapWindow::Created();
  _offer = Part("BuyGroup");
  _sheet = Part("Sheet");
  _buyBtn = Part("ButtonBuyMap");
  _watchAdd = Part("WatchAdd");
  _freeMap = Part("ButtonFree");
  _btnClose = Part<UIButton>("ButtonClose");
  _clockStop = GetObject().AddComponent<ClockStop>();
  _clockStop->SetEnabled(false);
  SetFormOrderOverUIEffects(true, 1);  // or runes that stop in flight would seem to be on it
  _buyBtnLocalPos = _buyBtn->Position();
  On("ButtonBuyMapOnClick", [this] { ButtonBuyMapOnClick(); });
  On("WatchAddOnClick", [this] { WatchAddOnClick(); });
  On("ButtonFreeOnClick", [this] { ButtonFreeOnClick(); });
  On("ButtonCloseOnClick", [this] { ButtonCloseOnClick(); });
  OnBack([this] {
    _btnClose->IsReady() ? ButtonCloseOnClick() : GameManager::Instance()->MinimizeApp();
  });
  _events.On(EventManager::OnRuneMapUnlock, [this] { ShowEntireMap(); });
}

// ---- Opening and closing

void EyeBallMapWindowUIController::Show() {
  MapWindow::Show();
  ShowLevel(false);
  _picture->SetRevealed(Player().EyeBallMapOpened);
  _offer->SetActive(!Player().EyeBallMapOpened);
  CancelTweens(_sheet.Get());
  _sheet->SetPosition(_offer->IsActive() ? kPlaceAboveOffer : Vec2{});
  _sheet->SetScale(_offer->IsActive() ? kScaleAboveOffer : 1.0f);
  ShowOffer();
  if (Player().CurrentLevelNumber == kLessonLevel) {
    Player().AddAnalyticsEvent("zz_008_020_tap_eyeball_map");
  }
}

void EyeBallMapWindowUIController::ShowOffer() {
  UserData& player = Player();
  const bool isFree = !player.UnlockMapFreeButton;
  const bool hasAdvert =
      IsAdvertRevealDue(player) && VostrelAdsManager::Instance()->IsRewardedReady();
  _freeMap->SetActive(isFree);
  _buyBtn->SetActive(!isFree);
  _watchAdd->SetActive(!isFree && hasAdvert);
  _buyBtn->SetPosition({hasAdvert ? _buyBtnLocalPos.x : 0, _buyBtnLocalPos.y});
  ShowPrice(*Part<Label>("PriceText"), Consts::MAP_REVEAL_PRICE, player.Gem);
}

void EyeBallMapWindowUIController::OnShowed() {
  const bool isTaught = Player().CurrentLevelNumber >= kLessonLevel;  // few earlier ones hide land
  if (!isTaught || Player().IsTutorialShowed(kTip)) return _clockStop->SetEnabled(true);
  ShowTutor34();
}

// The player can't leave without the free reveal.
void EyeBallMapWindowUIController::ShowTutor34() {
  if (!_freeMap->IsActiveInHierarchy() || Player().EyeBallMapOpened) return;
  const auto letGo = [close = _btnClose] {
    if (close && !Player().Tutorials) close->Enable();
  };
  const TipOptions tip{
      .at = _freeMap.Get(), .parent = &GetObject(), .onClose = letGo, .destroyWithObject = true};
  if (ShowTip(kTip, tip)) _btnClose->Disable();
}

// Lets windows open above the map. They couldn't slide in without the game's clock.
void EyeBallMapWindowUIController::Step(float) {
  const bool isCovered = GameManager::Flow().CheckIfHasActivePopUp();
  Get<Canvas>()->SetOwnSorting(!isCovered);
  if (isCovered) _clockStop->SetEnabled(false);
}

void EyeBallMapWindowUIController::ButtonCloseOnClick() {
  Hide();
  if (Player().CurrentLevelNumber == kLessonLevel) {
    Player().AddAnalyticsEvent("zz_008_030_close_eyeball_map");
  }
}

void EyeBallMapWindowUIController::Hide() {
  if (IsSliding() || !IsActive()) return;
  _clockStop->SetEnabled(false);
  MapWindow::Hide();
  ShowLevel(true);
}

void EyeBallMapWindowUIController::OnHided() {
  MapWindow::OnHided();
  if (!std::exchange(_isFreeMapOpened, false)) return;
  EventManager::OnRuneMapUnlock.Call({{"EventId", "OnUnlockRuneMapFirstTime"}});
}

// ---- Paying

void EyeBallMapWindowUIController::ButtonBuyMapOnClick() {
  UserData& player = Player();
  if (player.EyeBallMapOpened) return;
  if (player.Gem < Consts::MAP_REVEAL_PRICE) {
    Hide();
    return OpenWindow(FORM_ID::SHOP, {{"eyeball", true}});
  }
  player.RemoveGems(Consts::MAP_REVEAL_PRICE);
  VostrelAnalyticsWrapper::SimpleProgression("gems_buy_gem_map");
  UnlockMap();
}

void EyeBallMapWindowUIController::WatchAddOnClick() {
  if (Player().EyeBallMapOpened) return;
  const auto onEnd = [](bool granted) {
    if (!granted) return;
    Player().lastMapDateTicks = LocalTicks();
    UnlockMap();
  };
  VostrelAdsManager::Instance()->ShowRewardedAd(onEnd, AdOrigin::RuneMap);
}

void EyeBallMapWindowUIController::ButtonFreeOnClick() {
  if (Player().EyeBallMapOpened) return;
  CloseTip(kTip);
  Player().SetTutorialShowed(kTip);
  Player().SetTutorialShowed(TutorialConsts::TUTORIAL_33);  // no tip needs to lead here again
  _isFreeMapOpened = true;
  UnlockMap();
}

void EyeBallMapWindowUIController::ShowEntireMap() {
  if (!IsActive() || !Player().EyeBallMapOpened) return;
  _picture->SetRevealed(true);
  _btnClose->Enable();
  MoveTo(_sheet.Get(), {}, UIConsts::SCROLL_TIME).Curve(Ease::InOutSine).Unscaled();
  ScaleTo(_sheet.Get(), {1, 1}, UIConsts::SCROLL_TIME).Curve(Ease::InOutSine).Unscaled();
  FadeGroupTo(_offer.Get(), 0, UIConsts::SCROLL_TIME).Unscaled().Then([this] {
    _offer->SetActive(false);
    _offer->Get<CanvasGroup>()->SetAlpha(1);
  });
}
