#pragma once

#include <functional>

#include "engine/scene/component.h"

struct DailyReward;

// The tile of one day: still to come, open and glowing, or collected.
class DailyRewardsSlot : public Component {
 public:
  void Created() override;
  void FillSlot(const DailyReward& day);
  void ShowCollect();  // once the reward is granted

  std::function<void()> OnClaim;
};
