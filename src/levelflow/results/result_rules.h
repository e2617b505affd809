#pragma once

#include <algorithm>
#include <optional>
#include <span>

#include "data/game_data.h"
#include "data/user_data.h"

// Stars for a score. One that needs no more points than the star before can't be won.
inline int StarsFor(int points, std::span<const int> needed) {
  int stars = 0;
  for (std::size_t i = 0; i < std::min<std::size_t>(needed.size(), 3); ++i) {
    const int before = i == 0 ? 0 : needed[i - 1];
    if (points > 0 && points >= needed[i] && needed[i] > before) stars = static_cast<int>(i) + 1;
  }
  return stars;
}

// How the remaining moves are counted down into points. Many moves are counted faster.
struct MovesCountdown {
  float seconds;
  int movesPerPopUp;
};
inline MovesCountdown CountdownOf(int moves) {
  constexpr float EXTRA_MOVE_TIME = 0.12f, MIN_EXTRA_MOVE_TIME = 0.04f;
  constexpr int MIN_EXTRA_MOVE_RATE = 7, kRateOfMany = 5;
  const auto count = static_cast<float>(moves);
  const float seconds =
      count * (count * EXTRA_MOVE_TIME <= 1 ? EXTRA_MOVE_TIME : MIN_EXTRA_MOVE_TIME);
  return {std::max(seconds, 1.0f), seconds < 1 ? MIN_EXTRA_MOVE_RATE : kRateOfMany};
}

// Returns null if all are paid.
inline const BadgeStage* NextBadgeStage(const UserData& player,
                                        std::span<const BadgeStage> stages) {
  const auto next = static_cast<std::size_t>(player.BadgesStage);
  return next < stages.size() ? &stages[next] : nullptr;
}

// Pays one stage at most, if the player has enough badges. Returns its gems.
inline std::optional<int> PayBadgeStage(UserData& player, std::span<const BadgeStage> stages) {
  const BadgeStage* stage = NextBadgeStage(player, stages);
  if (!stage || player.Badges < stage->needed) return {};
  player.AddGemsWithoutMessage(stage->reward);
  ++player.BadgesStage;
  return stage->reward;
}
