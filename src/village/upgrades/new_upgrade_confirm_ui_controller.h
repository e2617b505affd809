#pragma once

#include "data/game_enums.h"
#include "ui/base_ui_controller.h"

// Announces the bonus of a building that was just built. Any press closes it.
class NewUpgradeConfirmUIController : public BaseUIController {
 public:
  void Created() override;
  void Step(float seconds) override;
  void Hide() override;

  void ShowPopUp(UpgradeName building, float delay = UIConsts::SHOW_DELAY_TIME);
};
