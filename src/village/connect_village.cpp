#include "village/connect_village.h"

#include "data/player_services.h"
#include "engine/scene/add_components.h"
#include "village/button_play_next_level.h"
#include "village/mill/resource_conversion_ui_object.h"
#include "village/mill/resource_mill_popup_ui_controller.h"
#include "village/mill/wind_mill_button_script.h"
#include "village/scene/pers_locomotion.h"
#include "village/scene/scenery.h"
#include "village/scene/tribute_wagon.h"
#include "village/scene/village_camera.h"
#include "village/scene/village_navigation.h"
#include "village/scene/village_upgrade_object.h"
#include "village/scene/village_upgrades.h"
#include "village/tributes/tribute_gems_reward_window_ui_controller.h"
#include "village/tributes/tribute_pop_up_ui_controller.h"
#include "village/tributes/tribute_ui_controller.h"
#include "village/tributes/wheel_broken_popup_script.h"
#include "village/upgrades/new_upgrade_confirm_ui_controller.h"
#include "village/upgrades/upgrade_item_ui_controller.h"
#include "village/upgrades/upgrade_pop_up_ui_controller.h"
#include "village/upgrades/upgrades_panel_ui_controller.h"
#include "village/village_menu_ui_controller.h"
#include "village/village_root_ui_controller.h"
#include "village/village_script.h"

void ConnectVillage() {
  ThePlayerServices().showTributeReward = TributeGemsRewardWindowUIController::Open;

  ADD_COMPONENTS(ComponentTypes(), ButtonPlayNextLevel, MinigamesRoad, GatesPopUpBack,
                 VillageMenuUIController, VillageRootUIController, VillageScript, CameraInputMover,
                 Cloud, NavigationCheckPoint, PersLocomotion, ScrollSprite, TributeWagon,
                 VillageCameraScaller, VillageMood, VillageNavigation, VillageUpgradeObject,
                 VillageUpgrades, NewUpgradeConfirmUIController, UpgradeItemUIController,
                 UpgradePopUpUIController, UpgradesPanelUIController,
                 TributeGemsRewardWindowUIController, TributePopUpUIController, TributeUIController,
                 WheelBrokenPopupScript, ResourceConversionUIObject, ResourceMillPopupUIController,
                 WindMillButtonScript);
}
