#pragma once

#include <vector>

#include "data/level_time.h"
#include "shop/shop_window.h"

class DailyRewardsSlot;

// The daily rewards of earlier releases: a grid of 30 days. A claim here starts no wait for the
// next day, wins no medallion and is not doubled.
class DailyRewardWindowUIController : public ShopWindow {
 public:
  static constexpr std::size_t SLOTS_ROWS = 5, SLOTS_COLS = 6;
  static constexpr std::size_t SLOTS_COUNT = SLOTS_ROWS * SLOTS_COLS;

  static void Open();

  void Created() override;
  void Reset() override;
  void ReInit() override;

 private:
  void OnHided() override;
  void Claim(std::size_t index);

  std::vector<Ref<DailyRewardsSlot>> _slots;
  TimeStopHold _timeStop;
};
