#include "village/upgrades/new_upgrade_confirm_ui_controller.h"

#include "data/player_settings.h"
#include "engine/machine/input.h"
#include "engine/scene/scene_tree.h"
#include "story/tips/tips.h"
#include "village/panels.h"
#include "village/scene/village_camera.h"
#include "village/upgrades/upgrade_pop_up_ui_controller.h"
#include "village/upgrades/upgrades_panel_ui_controller.h"

void NewUpgradeConfirmUIController::Created() {
  BaseUIController::Created();
  FormID = FORM_ID::NONE;
  Dynamic = true;
  OnBack([this] { Hide(); });
}

void NewUpgradeConfirmUIController::ShowPopUp(UpgradeName building, float delay) {
  _delayBeforeShow = delay;
  ShowBonusOf(building, *this, true);
  Show();
}

void NewUpgradeConfirmUIController::Step(float) {
  if (GameInput().Pressed()) Hide();
}

void NewUpgradeConfirmUIController::Hide() {
  if (IsSliding()) return;
  Scenes().FindComponent<UpgradesPanelUIController>()->newUpgradeWindow = false;
  Scenes().FindComponent<VillageCameraScaller>()->GlideTo({});
  if (Player().CurrentLevelNumber == 2) {
    ShowTip(TutorialConsts::TUTORIAL_1, {.at = NextLevelButton()});
  }
  BaseUIController::Hide();
}
