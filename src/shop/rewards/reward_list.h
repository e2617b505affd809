#pragma once

#include "engine/scene/component.h"
#include "shop/rewards/reward.h"

// Pictures with their amounts, side by side. The first child, with an "Icon" and an "Amount", is
// the template for the others.
class RewardList : public Component {
 public:
  enum class Words { Amount, AmountAndName };
  void Show(const Rewards& rewards, Words words = Words::Amount);

  // Both show what was just granted. `FlyToDocks`: everything flies to its counter after a
  // delay. `ShowCollected`: gems fly, and the rest rises from its place.
  void FlyToDocks(float delay) const;
  void ShowCollected() const;

 private:
  Object& IconOf(std::size_t index) const;

  Rewards _shown;
};
