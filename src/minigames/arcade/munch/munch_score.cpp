/*
 * Counts points towards a target; reaching it pays the prepared reward and sets a farther target
 * with the next one.
 */
#include "minigames/arcade/munch/munch_score.h"

#include <algorithm>

#include "engine/basics/random.h"
#include "minigames/arcade/arcade_game.h"

namespace minigames {

Reward GetScoreReward(int rewardLevel, Random& random) {
  using enum DailyRewardType;
  constexpr int kResourcesForALevel = 50, kFirstLevelWithAGem = 4;
  switch (random.Range(0, std::min(rewardLevel, 4))) {
    case 0:
      return {DrawResource(random), kResourcesForALevel * rewardLevel};
    case 1:
      // Below level 4 this is an amount of 0, which `UpdateTargetScore` takes as no reward and
      // skips.
      return {DRT_Gem, rewardLevel >= kFirstLevelWithAGem ? 1 : 0};
    case 2:
      return {DRT_Refill_PowerUp, 1};
    default:
      return {DRT_Refill_Timer, 1};
  }
}

float MunchScore::Progress() const {
  return static_cast<float>(_score - _lastTarget) / static_cast<float>(_target - _lastTarget);
}

std::optional<Reward> MunchScore::Add(int points, Random& random) {
  _score += points;
  if (_score < _target) return std::nullopt;
  // Copied before the update replaces it. Surplus points are kept: 9 + 5 passes a target of 10 and
  // leaves the score at 14.
  const Reward won = _reward;
  UpdateTargetScore(random);
  return won;
}

// Skips targets that pay nothing.
void MunchScore::UpdateTargetScore(Random& random) {
  // Set once, outside the loop, so that progress spans the skipped targets too.
  _lastTarget = _target;
  do {
    _target += _rewardLevel == 0 ? random.Range(6, 11) : random.Range(8, 16) + _rewardLevel;
    _reward = GetScoreReward(++_rewardLevel, random);
  } while (_reward.amount == 0);
}

}  // namespace minigames
