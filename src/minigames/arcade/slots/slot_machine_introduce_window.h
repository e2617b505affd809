#pragma once

#include "ui/base_ui_controller.h"

// Introduces the slot machine to a new player, and points out its button to those who press OK.
class SlotMachineIntroduceWindow : public BaseUIController {
 public:
  void Created() override;
  void Show() override;
  void Hide() override;

 private:
  Routine FadeIn();
  Routine FadeOut();
};
