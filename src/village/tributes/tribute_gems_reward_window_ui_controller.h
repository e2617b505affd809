#pragma once

#include "ui/base_ui_controller.h"

// Hands over the gems of a made-up tribute. The player owns them already.
class TributeGemsRewardWindowUIController : public BaseUIController {
 public:
  static void Open();

  void Created() override;

 private:
  void ClaimGemsButtonOnClick();

  EventListener _events;
};
