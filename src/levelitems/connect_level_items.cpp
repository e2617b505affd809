#include "levelitems/connect_level_items.h"

#include "engine/scene/add_components.h"
#include "engine/scene/component.h"
#include "levelitems/bag/inventory_bot_controller.h"
#include "levelitems/bag/inventory_slot.h"
#include "levelitems/bag/inventory_ui_controller.h"
#include "levelitems/cursor_controller.h"
#include "levelitems/lessons/bomb_hands.h"
#include "levelitems/offers/buy_freezer_window_ui_controller.h"
#include "levelitems/offers/power_up_refill_ui_controller.h"
#include "levelitems/offers/powerup_buy_window_ui_controller.h"
#include "levelitems/popups/obstacle_move_button.h"
#include "levelitems/popups/obstacle_pop_up_ui_controller.h"
#include "levelitems/popups/treasure_chest_pop_up_ui_controller.h"
#include "levelitems/popups/unlock_obstacle_anim_controller.h"
#include "levelitems/powerups/jump_meter.h"
#include "levelitems/powerups/power_up_ui_button.h"
#include "levelitems/powerups/power_ups_dock.h"
#include "levelitems/powerups/powerup_metter.h"
#include "levelitems/powerups/powerups_metter.h"
#include "levelitems/timers/freeze_animation.h"
#include "levelitems/timers/freeze_power_up_script.h"
#include "levelitems/timers/freeze_powerup_introduce_window.h"
#include "levelitems/timers/power_up_timer.h"

void ConnectLevelItems() {
  ADD_COMPONENTS(
      ComponentTypes(), BombHandArrowTutorialController, BombHandTutorialController,
      BombPowerupTutorialBtn, CursorController, JumpMeter, JumpMeterMap, PowerUpUIButton,
      PowerUpsDock, PowerupMetter, PowerupsMetter, InventoryBotController, InventoryController,
      InventorySlot, InventoryUIController, BuyFreezerWindowUIController, PowerUpRefillUIController,
      PowerupBuyWindowUIController, ObstacleMoveButton, ObstaclePopUpUIController,
      TreasureChestPopUpUIController, UnlockObstacleAnimController, FreezeAnimation,
      FreezePowerUpScript, FreezePowerupIntroduceWindow, PowerUpTimer, PowerUpTimerPrefabScipt);
}
