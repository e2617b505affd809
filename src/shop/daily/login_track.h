#pragma once

#include <optional>

#include "shop/rewards/reward.h"

struct UserData;

// The current player's daily rewards, as the windows need them. `UserData` makes the table and
// opens its days.

// Gives days of older tables today's shape, and opens those that the player has reached.
void ValidateDailyRewardTable(UserData& player);
bool HasOpenDay(const UserData& player);

struct ClaimedDay {
  Rewards rewards;
  bool wonMedallion = false;
  Rewards setGift = {};  // when that completed its set
};
// Grants an open day of the week, with all that follows from it. Nothing for any other day.
std::optional<ClaimedDay> ClaimDay(std::size_t index);

// Grants the reward of a daily quest that is done. Nothing when it is not, or was paid.
Rewards ClaimDailyQuest();
