#include "hud/overview/eye_ball_button.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/player_settings.h"
#include "engine/machine/platform.h"
#include "engine/ui/image.h"
#include "hud/overview/eye_ball_map_window_ui_controller.h"
#include "story/tips/tips.h"

using Tips = TutorialConsts;

namespace {

constexpr int EYE_BALL_TUTORIAL_LEVEL = 8;
constexpr float BLINKING_PERIOD = 1;  // of one fade

}  // namespace

void EyeBallButton::Created() {
  _eyeHighlightedImage = Find<Image>("HighlightedState");
  On("EyeBallOnClick", [this] { EyeBallOnClick(); });
  _events.On(EventManager::OnTutor33Event, [this] {
    if (Player().CurrentLevelNumber != EYE_BALL_TUTORIAL_LEVEL) return;
    ShowTip(Tips::TUTORIAL_33, {.at = &GetObject()});
  });
  _events.On(EventManager::OnRuneMapUnlock, [this](const EventData& data) {
    if (data.Get<std::string>("EventId") != "OnUnlockRuneMapFirstTime") return;
    ShowTip(Tips::TUTORIAL_33_1, {.at = &GetObject()});
  });
}

bool EyeBallButton::IsBlinking() const {
  UserData& player = Player();
  if (_isOver || player.EyeBallMapOpened) return false;
  if (!player.IsTutorialShowed(Tips::TUTORIAL_33) || IsTipShowing(Tips::TUTORIAL_33)) return false;
  return player.Gem >= Consts::MAP_REVEAL_PRICE || IsAdvertRevealDue(player);
}

void EyeBallButton::Step(float seconds) {
  _blinkTime = IsBlinking() ? std::fmod(_blinkTime + seconds / BLINKING_PERIOD, 2.0f) : 0;
  _eyeHighlightedImage->SetAlpha(1 - std::abs(1 - _blinkTime));
}

void EyeBallButton::EyeBallOnClick() {
  constexpr auto kWindow = UIConsts::FORM_ID::EYEBALL_MAP_WINDOW;
  if (Player().TimeStop) return;
  OpenWindow(kWindow);
  if (!GameManager::Flow().IsWindowOpened(kWindow)) return;
  for (const auto tip : {Tips::TUTORIAL_33, Tips::TUTORIAL_33_1}) {
    if (IsTipShowing(tip)) CloseTip(tip);
  }
}
