#pragma once

#include "ui/base_ui_controller.h"
#include "ui/pieces/holds.h"

// Sells one freezer, or four for less.
class BuyFreezerWindowUIController : public BaseUIController {
 public:
  static constexpr int FREEZERS_COUNT = 4;

  void Created() override;
  void Reset() override { ReInit(); }
  void ReInit() override;
  void Show() override;
  void Hide() override;

 private:
  void BuyFreezer(int count, int price);

  TimeStopHold _timeStop;
};
