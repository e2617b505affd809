#include <algorithm>

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/game_data.h"
#include "data/next_to_give.h"
#include "data/player_services.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/basics/random.h"

namespace {

constexpr int kFirstTributeWithBuilding = 4;  // earlier ones cost nothing

std::span<const EnumName> Buildings() {
  return NamesOf(UpgradeName()).subspan(1);  // without `None`
}

// Adds what a quest or tribute asks for, minus what the player has for it. Resources don't
// count: levels have their own rules for them.
void Need(OrderedMap<ItemType, int>& needed, std::string_view name, int amount, int owned) {
  ItemType item = GameData::GetInventoryItemFromString(name);
  const auto& members = GameData::GetItemsByGroup(GameData::GetInventoryGroupFromString(name));
  if (!members.empty()) item = GameRandom().Pick(members);
  if (item == ItemType::None || (ResourceOf(item) && item != ItemType::Gem)) return;
  if (!needed.Contains(item)) needed[item] = -owned;
  needed[item] += amount;
}

}  // namespace

int QPlayerSettings::GetUpgradeProgress(const std::string& id) const {
  if (id == "BuyAllUpgrades") return IsFullyUpgradeDazezudar() ? kBuilt : -1;
  return User->UpgradesProgress.Get(id, -1);
}

UpgradeName QPlayerSettings::GetUpgradeTypeByName(std::string_view name) const {
  return EnumFromName<UpgradeName>(name);
}

bool QPlayerSettings::IsFullyUpgradeDazezudar() const {
  for (const EnumName& building : Buildings()) {
    if (GetUpgradeProgress(std::string(building.name)) == kBuilt) continue;
    LogInfo("{}", building.name);
    return false;
  }
  return true;
}

bool QPlayerSettings::IsAllUpgradesUnlocked() const {
  return std::ranges::all_of(Buildings(), [this](const EnumName& building) {
    return User->UpgradesProgress.Contains(std::string(building.name));
  });
}

int QPlayerSettings::GetUpgradeProgressCount() const {
  return static_cast<int>(std::ranges::count_if(
      User->UpgradesProgress, [](const auto& entry) { return entry.second == kBuilt; }));
}

const TributeElement& QPlayerSettings::DueTribute() const {
  static const TributeElement none;
  if (User->currentTribute.UpgradeName != "empty") return User->currentTribute;
  const auto& tributes = Catalogue().TributesData.TributeItems;
  const auto at = static_cast<std::size_t>(User->TributesCount);
  return at < tributes.size() ? tributes[at] : none;
}

bool QPlayerSettings::IsAllItemsCollected() const {
  return std::ranges::all_of(DueTribute().RequiredItems, [this](const TributeItem& item) {
    return CountToGive(*User, item.Name) >= item.Amount;
  });
}

void QPlayerSettings::CheckNewUpgrade() {
  if (User->TributesCount > Consts::MAX_UPGRADES) {
    GiveGemsForTribute();
    return;
  }
  if (User->CurrentLevelNumber <= User->TributeAchivedlevel) return;
  for (int paid = User->TributesCount - 1; paid >= kFirstTributeWithBuilding; --paid) {
    if (CheckLockedUpgradeForTribute(paid)) return;
  }
}

bool QPlayerSettings::CheckLockedUpgradeForTribute(int tributes) {
  const auto& all = Catalogue().TributesData.TributeItems;
  if (static_cast<std::size_t>(tributes) >= all.size()) return false;
  const std::string& building = all[static_cast<std::size_t>(tributes)].UpgradeName;
  if (GetUpgradeProgress(building) >= 0) {
    LogInfo("Upgrade {}already unlocked", building);
    return false;
  }
  SetUpgradeProgress(building, 0);
  EventManager::OnNewUpgradeEvent.Call({{"upgrade", building}});
  return true;
}

void QPlayerSettings::GiveGemsForTribute() {
  const int gems = std::exchange(User->RandomTributeGemsReward, 0);
  if (gems <= 0) return;
  User->Gem += gems;
  ThePlayerServices().showTributeReward();
  EventManager::OnGivenGemsRewardByTribute.Call({{"gemsAmount", gems}});
}

OrderedMap<ItemType, int> QPlayerSettings::GetItemsNeeded() const {
  OrderedMap<ItemType, int> needed;
  for (const std::string& quest : User->CurrentQuests) {
    for (const QuestRequiredItem& item : Catalogue().QuestsData.RequiredItemsOf(quest)) {
      const std::string_view name =
          item.ItemType == ItemType::None ? item.ItemName : NameOf(item.ItemType);
      Need(needed, name, item.Amount, User->GetItemsCount(name));
    }
  }
  for (const TributeItem& item : DueTribute().RequiredItems) {
    const ItemGroup group = GameData::GetInventoryGroupFromString(item.Name);
    if (group == ItemGroup::ChronicleRune) continue;
    Need(needed, item.Name, item.Amount, CountToGive(*User, item.Name));
  }

  const DailyQuest& daily = User->CurrentDailyQuest;
  const ItemType seasonal =
      daily.QuestType == DailyQuestType::Collect_X_Pumpkins  ? ItemType::special_item_pumpkin
      : daily.QuestType == DailyQuestType::Collect_X_Candies ? ItemType::special_item_candy_cane
                                                             : ItemType::None;
  if (seasonal != ItemType::None) needed[seasonal] += daily.RequiredAmount - daily.CurrentAmount;

  OrderedMap<ItemType, int> result;
  if (User->ItemMap) result[ItemType::map] = 1;
  for (const auto& [item, count] : needed) {
    if (count > 0 || item == seasonal) result[item] = count;
  }
  return result;
}

int QPlayerSettings::IsEnoughItems(ItemType itemType, int itemsNeeded) const {
  return ResourceOf(itemType) && itemType != ItemType::Gem
             ? 0
             : itemsNeeded - User->GetItemsCount(itemType);
}
