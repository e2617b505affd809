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

// Two of different kinds, which the player has use for. The first gift ever holds moves, if they
// count.
AdGift DrawAdGift(UserData& player, const MatchBoardData& level, Random& random);
void ClaimAdReward(const AdReward& reward, UserData& player, MatchBoardData& level);
void TellCountersOf(const AdGift& gift);  // when it is shown
