#include "minigames/arcade/slots/slot_machine_ui_controller.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/player_settings.h"
#include "engine/scene/scene_tree.h"
#include "minigames/arcade/slots/slot_machine_controller.h"
#include "story/tips/tutorial_consts.h"

void SlotMachineUIController::Created() {
  BaseUIController::Created();
  _slotMachine = Part<SlotMachineController>("SlotMachine");
  On("ButtonCloseOnClick", [this] { ButtonCloseOnClick(); });
  On("RaycastBlockerOnClick", [this] { ButtonCloseOnClick(); });
  OnBack([this] { Back(); });
}

// The shop asks for it when it closes, and must not lift it over the offer.
bool SlotMachineUIController::OpenForm(const EventData& request) {
  return !_slotMachine->IsPlay() && !IsSliding() && BaseUIController::OpenForm(request);
}

// A lever that can't be pulled keeps nobody.
bool SlotMachineUIController::IsLeverLessonOver() const {
  return Player().IsTutorialShowed(TutorialConsts::TUTORIAL_58) || !_slotMachine->CanSpin();
}

void SlotMachineUIController::ButtonCloseOnClick() {
  if (!IsLeverLessonOver()) return;
  if (!_slotMachine->IsPlay()) Hide();
  EventManager::OnCustomTutorialShown.Call({{"slotTutorialHided", true}});
}

void SlotMachineUIController::Back() {
  if (IsLeverLessonOver() && !_slotMachine->IsPlay()) return ButtonCloseOnClick();
  GameManager::Instance()->MinimizeApp();
}
