#pragma once

#include "data/level_time.h"
#include "ui/base_ui_controller.h"

// The window above the board for the whole level, which carries its docks. It opens the level
// with the choice between moves and time, the dial and the start banner.
class Vazur3MainMenuWindowUIController : public BaseUIController {
 public:
  void Created() override;
  void Started() override;
  void Show() override { ShowAtOnce(); }
  void Hide() override { HideAtOnce(); }
  void ReInit() override;

 private:
  void OpenLevel();
  void CreateTimerAndBanner();
  void ShowStartLevelAnim();
  void ShowRivevaruPopup();

  TimeStopHold _opening;  // until the banner has its own hold
  EventListener _events;
};
