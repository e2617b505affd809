#pragma once

#include <string>
#include <vector>

#include "data/game_enums.h"
#include "engine/drawing/texture.h"

class Object;
struct DailyReward;
struct ShopItemData;

// Some of one of the six things that gifts and purchases bring.
struct Reward {
  DailyRewardType type = DailyRewardType::None;
  int amount = 0;

  bool operator==(const Reward&) const = default;
  SpriteRef Picture() const;
  std::string NamedAmount() const;  // "3 Time Refills"
};
using Rewards = std::vector<Reward>;

// What there is some of.
Rewards RewardsOf(const DailyReward& day);
Rewards RewardsOf(const ShopItemData& item);

// Gives them to the current player. Resources count for the daily quest. The counters on the screen
// hear of it at `TellCounters`, when it is shown.
void Grant(const Rewards& rewards);
// The same, and saved: the player's from now on, whatever becomes of the program.
void Award(const Rewards& rewards);
void TellCounters();

// The counter that a picture of it flies to. Null for refills, and in scenes without that counter.
Object* DockOf(DailyRewardType type);
