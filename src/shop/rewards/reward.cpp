/*
 * Turns daily rewards and shop items into lists of type and amount, and grants such lists to the
 * player. One table gives each type its item, picture, name and dock. RewardsOf passes its lists
 * through Present, so what it returns can be looked up in that table.
 */
#include "shop/rewards/reward.h"

#include "app/events/event_manager.h"
#include "app/localization/count_of.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/files/resources.h"
#include "ui/pieces/fly_picture.h"

using enum DailyRewardType;

namespace {

struct Kind {
  ItemType item;
  std::string_view picture, name, dock;
};
// In the order of DailyRewardType
constexpr Kind kKinds[] = {
    {ItemType::Gem, "art/items/Gem", "Gem", "GemsPanel/GemIcon"},
    {ItemType::Gold, "art/items/Gold", "Gold", "FoodCount"},
    {ItemType::Wood, "art/items/Wood", "Wood", "WoodCount"},
    {ItemType::Stone, "art/items/Stone", "Stone", "StoneCount"},
    {ItemType::refill_powerup, "art/items/refill_powerup", "refill_powerup", ""},
    {ItemType::refill_timer, "art/items/refill_timer", "refill_timer", ""},
};

// The type must have a row in the table. None has none, so a default Reward can't be asked for its
// picture or name.
const Kind& KindOf(DailyRewardType type) {
  return kKinds[static_cast<std::size_t>(type)];
}

Rewards Present(Rewards rewards) {
  std::erase_if(rewards, [](const Reward& reward) {
    if (reward.type == None || reward.amount <= 0) return true;
    // A negative type becomes a huge number in this cast, so one comparison catches values on both
    // sides of the table.
    const bool isUnknown = static_cast<std::size_t>(reward.type) >= std::size(kKinds);
    if (isUnknown) LogWarning("Unknown reward type!");
    return isUnknown;
  });
  return rewards;
}

}  // namespace

SpriteRef Reward::Picture() const {
  return Resources().GetSprite(KindOf(type).picture);
}

std::string Reward::NamedAmount() const {
  return CountOf(amount, KindOf(type).name);
}

Rewards RewardsOf(const DailyReward& day) {
  return Present({{day.RewardType1, day.Amount1},
                  {day.RewardType2, day.Amount2},
                  {day.RewardType3, day.Amount3}});
}

Rewards RewardsOf(const ShopItemData& item) {
  return Present({{DRT_Gem, item.Gem},
                  {DRT_Gold, item.Gold},
                  {DRT_Stone, item.Stone},
                  {DRT_Wood, item.Wood},
                  {DRT_Refill_PowerUp, item.RefillPowerup},
                  {DRT_Refill_Timer, item.RefillTimer}});
}

void Grant(const Rewards& rewards) {
  for (const auto& [type, amount] : rewards) {
    // Refills are items like the resources, so gems are the only special case.
    type == DRT_Gem ? Player().AddGems(amount, false) : Player().AddItem(KindOf(type).item, amount);
  }
}

void Award(const Rewards& rewards) {
  Grant(rewards);
  Settings().Save();
}

void TellCounters() {
  EventManager::OnGemsCountChangedEvent.Call();
  for (const ResourceType type : {ResourceType::Gold, ResourceType::Stone, ResourceType::Wood}) {
    Player().AddResourceEvent(type);
  }
}

Object* DockOf(DailyRewardType type) {
  return KindOf(type).dock.empty() ? nullptr : FindDock(KindOf(type).dock);
}
