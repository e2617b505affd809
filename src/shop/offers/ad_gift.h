#pragma once

#include <array>

#include "data/game_enums.h"
#include "engine/basics/random.h"

struct MatchBoardData;
struct UserData;

// One of the two things in the gift that an advert earns during a level.
struct AdReward {
  enum class Type { None = -1, Gem = 1, DoubleResources, Resources, PowerUpRefill, BonusMoves };

  Type type = Type::None;
  int amount = 0;  // minutes of double resources
  ResourceType resource = ResourceType::Shield;
  PowerUpType powerUp = PowerUpType::None;
};
using AdGift = std::array<AdReward, 2>;

// Two rewards of different kinds that are useful to the player. The very first gift holds moves,
// unless the level is timed.
AdGift DrawAdGift(UserData& player, const MatchBoardData& level, Random& random);
void ClaimAdReward(const AdReward& reward, UserData& player, MatchBoardData& level);
void TellCountersOf(const AdGift& gift);  // call it when the gift is shown
