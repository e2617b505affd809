/*
 * Fades in a popup about the slot machine and, when it is dismissed, has the dock show its button.
 * Show puts the window on the list of active popups and Hide takes it off again. Both fades hold
 * the sliding flag, and Hide does nothing while it is up, so the window can't be hidden halfway
 * through a fade.
 */
#include "minigames/arcade/slots/slot_machine_introduce_window.h"

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/player_settings.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "hud/docks/gems_dock.h"
#include "story/tips/tips.h"

namespace {

constexpr float kFade = UIConsts::SHOW_TWEEN_TIME;

// For players who want to try it.
void LeadToButton() {
  const auto* dock = Scenes().FindComponent<GemsDock>();
  Object* button = dock ? dock->slotMachineButton.Get() : nullptr;
  if (!button) return;
  ShowTip(TutorialConsts::TUTORIAL_54, {.at = button, .onlyClickable = {{button->Name()}}});
}

}  // namespace

void SlotMachineIntroduceWindow::Created() {
  BaseUIController::Created();
  FormID = FORM_ID::NONE;
  RootUIController = false;
  On("ButtonOkOnClick", [this] {
    // Hide comes first because it has the dock show the button that the tip then points at.
    Hide();
    LeadToButton();
  });
  OnBack([this] { Hide(); }, {"ButtonClose", "RaycastBlocker"});
}

void SlotMachineIntroduceWindow::Show() {
  GameManager::Flow().AddActivePopUpToList(Name());
  TryRescale();
  Run(FadeIn());
}

Routine SlotMachineIntroduceWindow::FadeIn() {
  SetSliding(true);
  co_await Seconds(1);
  FadeGroupTo(&GetObject(), 1, kFade);
  // The speech starts two fade times after the window does, so the window can already be closed
  // before the speech has appeared.
  FadeGroupTo(Part("Speech").Get(), 1, kFade).Delay(2 * kFade);
  co_await Seconds(kFade);
  SetSliding(false);
}

void SlotMachineIntroduceWindow::Hide() {
  if (IsSliding()) return;
  GameManager::Flow().RemoveActivePopUpFromList(Name());
  if (auto* dock = Scenes().FindComponent<GemsDock>()) dock->ShowSlotMachineButton();
  Run(FadeOut());
}

Routine SlotMachineIntroduceWindow::FadeOut() {
  SetSliding(true);
  FadeGroupTo(&GetObject(), 0, kFade);
  co_await Seconds(kFade);
  // Marked before the object is destroyed, as the routine belongs to that object.
  MarkTipSeenForGood(TutorialConsts::TUTORIAL_SLOTMACHINE_UNLOCK);
  Scenes().Destroy(&GetObject());
}
