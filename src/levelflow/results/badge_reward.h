#pragma once

#include "engine/scene/component.h"

// The place of a level's "Badge" in a window. Its tooltip tells how many badges the next gems take.
class BadgeReward : public Component {
 public:
  void ShowBadge(bool isEarned);
  void UpdateBadgePopoup();
  void TryGetRewardForBadges();
};

// The gems that badges have paid rise and fade.
class BadgeCompleteAnimation : public Component {
 public:
  void PlayAnimation(int count);
};
