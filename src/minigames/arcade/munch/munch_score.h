#pragma once

#include <optional>

#include "shop/rewards/reward.h"

class Random;

namespace minigames {

// The points of a run, and the rising targets that pay rewards.
class MunchScore {
 public:
  MunchScore() = default;
  explicit MunchScore(Random& random) { UpdateTargetScore(random); }

  int Score() const { return _score; }
  int Target() const { return _target; }
  int RewardLevel() const { return _rewardLevel; }
  const Reward& NextReward() const { return _reward; }  // never empty
  float Progress() const;  // from the previous target to this one, 0 to 1

  std::optional<Reward> Add(int points, Random& random);  // what the target paid, if it was reached

 private:
  void UpdateTargetScore(Random& random);

  int _score = 0, _target = 0, _lastTarget = 0;
  int _rewardLevel = 0;  // targets set so far
  Reward _reward;
};

Reward GetScoreReward(int rewardLevel, Random& random);

}  // namespace minigames
