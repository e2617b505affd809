#pragma once

#include <optional>

#include "shop/rewards/reward.h"

struct UserData;

// The current player's daily rewards, as the windows need them. `UserData` makes the table and
// opens its days.

// Converts days of older tables, and opens those that the player has reached.
void ValidateDailyRewardTable(UserData& player);
bool HasOpenDay(const UserData& player);

struct ClaimedDay {
  Rewards rewards;
  bool wonMedallion = false;
  Rewards setGift = {};  // if the medallion completed its set
};
// Grants an open day's rewards, and on the last day a medallion. Returns nullopt for other days.
std::optional<ClaimedDay> ClaimDay(std::size_t index);

// Grants the daily quest's reward. Returns nothing if it isn't done or was already paid.
Rewards ClaimDailyQuest();
