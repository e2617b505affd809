/*
 * Passes the component classes of the slot machine, the arcade entry button, the intro and reward
 * windows and `VezuvederManager` to the component registry in one call. The boards of Bloomsday,
 * Pokitaire and Roviv Arazi aren't among them; `ConnectTableGames` adds those.
 */
#include "minigames/arcade/connect_arcade.h"

#include "engine/scene/add_components.h"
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
  // `SlotLever` has no header of its own name above; its declaration comes in with one of the
  // other includes.
  ADD_COMPONENTS(ComponentTypes(), ArcadeEntryButton, ArcadeIntroWindow,
                 SlotsRewardedAdUIController, VezuvederRewardScript, SlotController,
                 SlotMachineButtonUIController, SlotLever, SlotMachineController,
                 SlotMachineIntroduceWindow, SlotMachineUIController, SlotsRewardWindowUIController,
                 VezuvederManager);
}
