#pragma once

#include <string>
#include <vector>

#include "data/game_enums.h"
#include "engine/drawing/texture.h"

class Object;
struct DailyReward;
struct ShopItemData;

// An amount of one of the six things that gifts and purchases contain.
struct Reward {
  DailyRewardType type = DailyRewardType::None;
  int amount = 0;

  bool operator==(const Reward&) const = default;
  SpriteRef Picture() const;
  std::string NamedAmount() const;  // "3 Time Refills"
};
using Rewards = std::vector<Reward>;

// Leave out empty amounts.
Rewards RewardsOf(const DailyReward& day);
Rewards RewardsOf(const ShopItemData& item);

// Gives them to the current player. Resources count towards the daily quest. Call `TellCounters`
// when the reward is shown, to update the counters on the screen.
void Grant(const Rewards& rewards);
// Grants and saves, so that the player keeps them even if the program dies.
void Award(const Rewards& rewards);
void TellCounters();

// The counter that a reward's picture flies to. Null for refills, and if the scene has none.
Object* DockOf(DailyRewardType type);
