#pragma once

#include "ui/base_ui_controller.h"

// Presents the gems of a random tribute. The player owns them already.
class TributeGemsRewardWindowUIController : public BaseUIController {
 public:
  static void Open();

  void Created() override;

 private:
  void ClaimGemsButtonOnClick();

  EventListener _events;
};
