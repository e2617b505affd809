#include "minigames/arcade/connect_arcade.h"

#include "minigames/arcade/arcade_entry_button.h"
#include "minigames/arcade/arcade_intro_window.h"
#include "minigames/arcade/slots/slot_controller.h"
#include "minigames/arcade/slots/slot_machine_button_ui_controller.h"
#include "minigames/arcade/slots/slot_machine_controller.h"
#include "minigames/arcade/slots/slot_machine_introduce_window.h"
#include "minigames/arcade/slots/slot_machine_ui_controller.h"
#include "minigames/arcade/slots/slots_reward_window_ui_controller.h"
#include "minigames/arcade/slots_rewarded_ad_ui_controller.h"
#include "minigames/arcade/vezuveder/vezuveder_manager.h"
#include "minigames/arcade/vezuveder_reward_script.h"

void ConnectArcade() {
  ComponentTypeTable& types = ComponentTypes();
  types.Add<ArcadeEntryButton>("ArcadeEntryButton");
  types.Add<ArcadeIntroWindow>("ArcadeIntroWindow");
  types.Add<SlotsRewardedAdUIController>("SlotsRewardedAdUIController");
  types.Add<VezuvederRewardScript>("VezuvederRewardScript");

  types.Add<SlotController>("SlotController");
  types.Add<SlotMachineButtonUIController>("SlotMachineButtonUIController");
  types.Add<SlotLever>("SlotLever");
  types.Add<SlotMachineController>("SlotMachineController");
  types.Add<SlotMachineIntroduceWindow>("SlotMachineIntroduceWindow");
  types.Add<SlotMachineUIController>("SlotMachineUIController");
  types.Add<SlotsRewardWindowUIController>("SlotsRewardWindowUIController");

  types.Add<VezuvederManager>("VezuvederManager");
}
