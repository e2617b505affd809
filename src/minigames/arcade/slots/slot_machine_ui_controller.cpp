#include "minigames/arcade/slots/slot_machine_ui_controller.h"

#include "app/game_manager.h"
#include "data/player_settings.h"
#include "engine/scene/scene_tree.h"
#include "minigames/arcade/slots/slot_machine_controller.h"
#include "story/tips/tutorial_consts.h"

void SlotMachineUIController::Created() {
  BaseUIController::Created();
  _slotMachine = Part<SlotMachineController>("SlotMachine");
  for (const char* button : {"ButtonCloseOnClick", "RaycastBlockerOnClick"}) {
    On(button, [this] {
      if (MayClose()) Hide();
    });
  }
  OnBack([this] { MayClose() ? Hide() : GameManager::Instance()->MinimizeApp(); });
}

// The shop asks for it when it closes, and must not lift it over the offer.
bool SlotMachineUIController::OpenForm(const EventData& request) {
  return !_slotMachine->IsPlay() && !IsSliding() && BaseUIController::OpenForm(request);
}

// A lever that can't be pulled keeps nobody.
bool SlotMachineUIController::MayClose() const {
  const bool isLeverKnown = Player().IsTutorialShowed(TutorialConsts::TUTORIAL_58);
  return (isLeverKnown || !_slotMachine->CanSpin()) && !_slotMachine->IsPlay();
}
