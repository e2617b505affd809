#include "levelitems/connect_level_items.h"

#include "engine/scene/component.h"
#include "levelitems/lessons/bomb_hands.h"
#include "levelitems/lessons/bomb_usage_tutorial.h"
#include "levelitems/cursor_controller.h"
#include "levelitems/powerups/jump_meter.h"
#include "levelitems/powerups/power_up_ui_button.h"
#include "levelitems/powerups/power_ups_dock.h"
#include "levelitems/powerups/powerup_metter.h"
#include "levelitems/powerups/powerups_metter.h"
#include "levelitems/timers/power_up_timer.h"

void ConnectLevelItems() {
  ComponentTypeTable& types = ComponentTypes();
  types.Add<BombHandArrowTutorialController>("BombHandArrowTutorialController");
  types.Add<BombHandTutorialController>("BombHandTutorialController");
  types.Add<BombPowerupTutorialBtn>("BombPowerupTutorialBtn");
  types.Add<BombUsageTutorial>("BombUsageTutorial");
  types.Add<CursorController>("CursorController");
  types.Add<JumpMeter>("JumpMeter");
  types.Add<JumpMeterMap>("JumpMeterMap");
  types.Add<PowerUpUIButton>("PowerUpUIButton");
  types.Add<PowerUpsDock>("PowerUpsDock");
  types.Add<PowerupMetter>("PowerupMetter");
  types.Add<PowerupsMetter>("PowerupsMetter");
  types.Add<PowerUpTimer>("PowerUpTimer");
  types.Add<PowerUpTimerPrefabScipt>("PowerUpTimerPrefabScipt");
}
