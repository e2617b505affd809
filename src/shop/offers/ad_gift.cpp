/*
 * Draws two rewards of different kinds for an offer, applies a chosen one to the player or the
 * level, and announces the changes. Kinds are drawn at random and rejected until one suits the
 * player and the level. Call TellCountersOf after the claims, so that listeners find the new
 * values.
 */
#include "shop/offers/ad_gift.h"

#include <optional>
#include <utility>

#include "app/events/event_manager.h"
#include "app/localization/lower_case.h"
#include "board/match_board_data.h"
#include "data/level_resources.h"
#include "data/user_data.h"
#include "shop/rewards/reward.h"

using Type = AdReward::Type;

namespace {

constexpr int kEnoughMoves = 20;

ResourceType DrawResource(ResourceType taken, Random& random) {
  // Keeps the two rewards of a gift from naming the same resource, even when one is Resources and
  // the other DoubleResources.
  ResourceType resource = taken;
  while (resource == taken) resource = static_cast<ResourceType>(random.Range(0, 3));
  return resource;
}

std::optional<AdReward> RefillFor(const UserData& player) {
  for (int i = int(PowerUpType::Bomb); i <= int(PowerUpType::Morningstar); ++i) {
    const auto type = static_cast<PowerUpType>(i);
    // The first match in enum order wins, so of two power-ups with an unfilled meter the earlier
    // one is offered.
    if (player.PowerUpsState.Get(type) == 1 && player.PowerUpMeter.Get(type) < 1) {
      return AdReward{.type = Type::PowerUpRefill, .amount = 1, .powerUp = type};
    }
  }
  return std::nullopt;
}

AdReward ChooseReward(const AdReward& other, const UserData& player, const MatchBoardData& level,
                      Random& random) {
  // The loop can end because Gem and Resources have no condition and only one kind is barred by
  // the other reward, so one of them stays open.
  for (;;) {
    const auto type = static_cast<Type>(random.Range(1, 6));
    if (type == other.type) continue;
    if (type == Type::Gem) return {type, random.Range(1, 4)};
    if (type == Type::Resources) {
      const ResourceType resource = DrawResource(other.resource, random);
      return {type, random.Range(40, 101), resource};
    }
    // Offered only when no such timer is running, as claiming overwrites the timer.
    if (type == Type::DoubleResources && level.doubleResouceTimerData.timeLeft <= 0) {
      return {type, 5, DrawResource(other.resource, random)};
    }
    if (type == Type::PowerUpRefill && RefillFor(player)) return *RefillFor(player);
    // A level with 19 moves qualifies, one with 20 doesn't, and timed play never does.
    if (type == Type::BonusMoves && level.MoveCount < kEnoughMoves && !player.TimedMode) {
      return {type, random.Range(10, 16)};
    }
  }
}

}  // namespace

AdGift DrawAdGift(UserData& player, const MatchBoardData& level, Random& random) {
  // The flag is raised before the mode is tested. A first offer in timed mode is therefore drawn
  // at random and still uses up the fixed pair.
  if (!std::exchange(player.FirstMidLevelAdOffer, true) && !player.TimedMode) {
    return {{{Type::Gem, 3}, {Type::BonusMoves, 15}}};
  }
  const AdReward first = ChooseReward({}, player, level, random);
  return {first, ChooseReward(first, player, level, random)};
}

void ClaimAdReward(const AdReward& reward, UserData& player, MatchBoardData& level) {
  switch (reward.type) {
    case Type::None:
      return;
    case Type::Gem:
      return player.AddGems(reward.amount, false);
    case Type::DoubleResources:
      // The drawn amount of 5 becomes 300 here.
      level.doubleResouceTimerData.timeLeft = static_cast<float>(reward.amount * 60);
      level.doubleResouceTimerData.isPowerUpRefillTimer = true;
      level.doubleResouceTimerData.resourceType = reward.resource;
      return;
    case Type::Resources:
      return GainInLevel(player, reward.resource, reward.amount);
    case Type::PowerUpRefill:
      // Fills the meter outright instead of adding to it; at 1, RefillFor no longer picks this
      // power-up.
      player.PowerUpMeter[reward.powerUp] = 1;
      return;
    case Type::BonusMoves:
      level.MoveCount += reward.amount;
  }
}

void TellCountersOf(const AdGift& gift) {
  TellCounters();
  EventManager::OnPowerUpChangedEvent.Call();
  EventManager::OnRepaintPowerUpsMeter.Call();
  EventManager::OnChangeMovesEvent.Call();
  for (const AdReward& reward : gift) {
    if (reward.type != Type::DoubleResources) continue;
    EventManager::OnDoubleResourceEvent.Call({{LowerCase(NameOf(reward.resource)), true}});
  }
}
