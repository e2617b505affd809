#pragma once

#include "engine/scene/component.h"
#include "shop/rewards/reward.h"

// Pictures with their amounts, side by side. Its first child is the pattern for one of them, with
// an "Icon" and an "Amount".
class RewardList : public Component {
 public:
  enum class Words { Amount, AmountAndName };
  void Show(const Rewards& rewards, Words words = Words::Amount);

  // Show what was just granted: everything flies to its counter after a delay, or gems fly and the
  // rest rises from where it stands.
  void FlyToDocks(float delay) const;
  void ShowCollected() const;

 private:
  Object& IconOf(std::size_t index) const;

  Rewards _shown;
};
