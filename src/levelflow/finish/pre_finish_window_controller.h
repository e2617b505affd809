#pragma once

#include "ui/base_ui_controller.h"

// Asks whether a level that can be finished should be finished now, and shows what is left in it.
class PreFinishWindowController : public BaseUIController {
 public:
  void Created() override;
  bool OpenForm(const EventData& request) override;
  void Show() override;

  void StartStatistic();  // writes the counters

 private:
  void OnShowed() override;
  void ShowTallies();
  void ShowClock();
  void FinishLevelButtonOnClick();
  void KeepPlayingButtonOnClick();

  EventListener _events;
};
