#pragma once

#include "ui/base_ui_controller.h"

// The screen from which any level of the village's games is played, for no reward.
class MinigamesMenuUIController : public BaseUIController {
 public:
  void Created() override;
  void Started() override;
  void Show() override;
  void Hide() override { HideAtOnce(); }

 protected:
  // Fades out to make room for a game.
  void OnDeactivate() override { FadeTo(0); }
  void OnActivate() override { FadeTo(1); }

 private:
  void FadeTo(float alpha);
};
