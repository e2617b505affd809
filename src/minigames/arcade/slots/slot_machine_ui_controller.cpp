#include "minigames/arcade/slots/slot_machine_ui_controller.h"

#include "app/game_manager.h"
#include "engine/scene/scene_tree.h"
#include "minigames/arcade/slots/slot_machine_controller.h"
#include "story/tips/tips.h"

void SlotMachineUIController::Created() {
  BaseUIController::Created();
  _slotMachine = Part<SlotMachineController>("SlotMachine");
  for (const char* button : {"ButtonCloseOnClick", "RaycastBlockerOnClick"}) {
    On(button, [this] {
      if (!_slotMachine->IsPlay()) Leave();
    });
  }
  OnBack([this] { _slotMachine->IsPlay() ? GameManager::Instance()->MinimizeApp() : Leave(); });
}

// The shop reopens this window when it closes, but mustn't raise it above the offer.
bool SlotMachineUIController::OpenForm(const EventData& request) {
  return !_slotMachine->IsPlay() && !IsSliding() && BaseUIController::OpenForm(request);
}

// Closes the tip even if the lever was never pulled.
void SlotMachineUIController::Leave() {
  CloseTip(TutorialConsts::TUTORIAL_58);
  Hide();
}
