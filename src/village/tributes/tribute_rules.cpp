#include "village/tributes/tribute_rules.h"

#include <algorithm>

#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/basics/lists.h"
#include "engine/basics/log.h"
#include "engine/basics/random.h"

namespace {

bool Names(const std::vector<TributeItem>& items, ItemType type) {
  return std::ranges::any_of(items, [type](const TributeItem& item) {
    return GameData::GetInventoryItemFromString(item.Name) == type;
  });
}

std::string GetRandomItem(const TributeElement* previous, const std::vector<TributeItem>& chosen,
                          Random& random) {
  std::vector<ItemType> pool;
  for (int i = static_cast<int>(ItemType::anvil); i <= static_cast<int>(ItemType::vase); ++i) {
    const auto type = static_cast<ItemType>(i);
    const bool isLeftOut =
        Names(chosen, type) ||
        (previous && (type == ItemType::journal || Names(previous->RequiredItems, type)));
    if (!isLeftOut) pool.push_back(type);
  }
  return std::string(NameOf(random.Pick(pool)));
}

void TakeItem(const TributeItem& item) {
  UserData& player = Player();
  if (player.GetItemsCount(item.Name) < item.Amount) {
    return LogWarning("There is not enough resource {}", item.Name);
  }
  const ItemType type = GameData::GetInventoryItemFromString(item.Name);
  if (type == ItemType::None) return player.RemoveItemByGroup(item.Name, item.Amount);
  player.RemoveItem(type, item.Amount);
  if (const auto resource = ResourceOf(type)) player.AddResourceEvent(*resource);
}

// The last building's tribute is followed by random ones, each of which pays gems once sent.
void MakeNextTributeDue(Random& random) {
  UserData& player = Player();
  const bool paysGems = player.TributesCount >= Consts::MAX_UPGRADES;
  if (paysGems) player.RandomTributeGemsReward = player.currentTribute.Reward;
  player.TributesCount = std::min(player.TributesCount, Consts::MAX_UPGRADES) + 1;
  if (player.TributesCount >= Consts::MAX_UPGRADES) {
    player.currentTribute =
        GenerateRandomTribute(paysGems ? &player.currentTribute : nullptr, random);
  }
  player.TributeAchivedlevel = player.CurrentLevelNumber;
}

}  // namespace

void StartTributeTrack() {
  if (!Player().UpgradesProgress.empty()) return;
  for (const TributeElement& tribute : Catalogue().TributesData.TributeItems) {
    if (tribute.RequiredItems.empty()) Settings().SetUpgradeProgress(tribute.UpgradeName, 0);
  }
  Player().TributesCount = static_cast<int>(Player().UpgradesProgress.size());
}

bool IsWagonHome() {
  return Player().CurrentLevelNumber > Player().TributeAchivedlevel;
}

bool HasWagonReturned() {
  return Player().TributeAchivedlevel > 0 && IsWagonHome();
}

bool IsWheelBroken() {
  return Contains(Player().CurrentQuests, "QUESTS.TitleText_9");
}

bool IsTributeReady() {
  return IsWagonHome() && Settings().IsAllItemsCollected();
}

bool CanSendTribute() {
  return IsTributeReady() && !IsWheelBroken();
}

bool SendTribute(Random& random) {
  if (!CanSendTribute()) return false;
  const std::vector<TributeItem> items = Settings().DueTribute().RequiredItems;
  for (const TributeItem& item : items) TakeItem(item);
  MakeNextTributeDue(random);
  ++Player().TributesSending;
  if (Player().CurrentLevelNumber == 4) Player().AddAnalyticsEvent("zz_003_080_send_tribute");
  return true;
}

TributeElement GenerateRandomTribute(const TributeElement* previous, Random& random) {
  TributeElement tribute;
  tribute.RequiredItems.push_back({"ChronicleRune", random.Range(6, 13)});
  for (int left = random.Range(3, 6); left > 0; --left) {
    const std::string name = GetRandomItem(previous, tribute.RequiredItems, random);
    tribute.RequiredItems.push_back({name, random.Range(1, 5)});
  }
  tribute.Reward = RewardOf(tribute.RequiredItems);
  return tribute;
}

int RewardOf(const std::vector<TributeItem>& items) {
  constexpr int kMost = 18;
  int pieces = 0;
  for (const TributeItem& item : items) pieces += item.Amount;
  return std::min(kMost, pieces * 3 / 8);
}
