#pragma once

#include "engine/scene/component.h"

// A level's "Badge" in a window. Its tooltip tells how many badges the next gems take.
class BadgeReward : public Component {
 public:
  void ShowBadge(bool isEarned);
  void UpdateBadgePopoup();
  void TryGetRewardForBadges();
};

// Shows the gems paid for badges, which rise and fade.
class BadgeCompleteAnimation : public Component {
 public:
  void PlayAnimation(int count);
};
