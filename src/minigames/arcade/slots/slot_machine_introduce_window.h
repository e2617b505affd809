#pragma once

#include "ui/base_ui_controller.h"

// Presents the slot machine to a new player, and leads on to its button who wants to try it.
class SlotMachineIntroduceWindow : public BaseUIController {
 public:
  void Created() override;
  void Show() override;
  void Hide() override;

 private:
  Routine FadeIn();
  Routine FadeOut();
};
