#include "village/tributes/tribute_ui_controller.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "data/player_settings.h"
#include "engine/basics/random.h"
#include "engine/scene/scene_tree.h"
#include "story/tips/tips.h"
#include "ui/pieces/canvas_places.h"
#include "village/scene/tribute_wagon.h"
#include "village/tributes/tribute_pop_up_ui_controller.h"
#include "village/tributes/tribute_rules.h"
#include "village/tributes/wheel_broken_popup_script.h"

using WagonState = TributeWagon::WagonState;

namespace {

void SetWagon(WagonState state) {
  EventManager::OnSetTributeWagonStateEvent.Call({{"state", state}});
}

}  // namespace

void TributeUIController::Created() {
  _tributePopUp = Find<TributePopUpUIController>("TributePopUp");
  _tributeButton = Find("TributeButton");
  _ready = Find("ReadyText");
  On("TributeButtonOnClick", [this] { TributeButtonOnClick(); });
  On("SendButtonOnClick", [this] { SendButtonOnClick(); });
  _events.On(EventManager::OnResourceCollectedEvent, [this] { TryHideTribute(); });
  _events.On(EventManager::OnUpdateTribute, [this] {
    TryHideTribute();
    UpdateTributes();
  });
}

void TributeUIController::TryHideTribute() {
  const bool isIntroduced =
      Player().CurrentLevelNumber > 3 || Player().IsDialogShowed("StoryDialogue-2");
  _tributeButton->SetActive(isIntroduced && IsWagonHome());
  _ready->SetActive(isIntroduced && IsTributeReady());
  Find("SunBurst")->SetActive(_ready->IsActive());
}

void TributeUIController::UpdateTributes() {
  _tributePopUp->Reinit();
  // A wagon that has left drives on.
  if (IsWagonHome()) SetWagon(IsTributeReady() ? WagonState::WithItems : WagonState::NoItems);
}

bool TributeUIController::IsReadyToSend() const {
  return _ready->IsActive() && CanSendTribute();
}

void TributeUIController::TributeButtonOnClick() {
  for (const auto tip :
       {TutorialConsts::TUTORIAL_14, TutorialConsts::TUTORIAL_15, TutorialConsts::TUTORIAL_59}) {
    if (IsTipShowing(tip)) MarkTipSeenForGood(tip);
    CloseTip(tip);
  }
  Settings().CheckNewUpgrade();
  _tributePopUp->Toggle();
}

void TributeUIController::SendButtonOnClick() {
  _tributePopUp->Hide();
  if (IsWheelBroken()) {
    return Scenes()
        .Make("Prefabs/Village/tributes/WheelBrokenPopup", UICanvas())
        ->Get<WheelBrokenPopupScript>()
        ->ShowPopup();
  }
  if (!SendTribute(GameRandom())) return;
  Settings().Save();
  MusicManager::PlaySound("send_tribute");
  MusicManager::PlaySound("cart_rolling_away");
  SetWagon(WagonState::Drive);
  TryHideTribute();
}
