#pragma once

#include "ui/base_ui_controller.h"

// Sells one freezer, or four for less.
class BuyFreezerWindowUIController : public BaseUIController {
 public:
  static constexpr int FREEZERS_COUNT = 4;

  void Created() override;
  void Reset() override { ReInit(); }
  void ReInit() override;

 private:
  void BuyFreezer(int count, int price);
};
