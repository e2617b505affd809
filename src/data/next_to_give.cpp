#include "data/next_to_give.h"

#include <algorithm>

#include "data/game_data.h"
#include "data/user_data.h"
#include "engine/basics/lists.h"

namespace {

enum class Of { OpenQuests, FinishedQuests };

int CountForQuests(const UserData& player, Of which, const auto& isMeant) {
  int count = 0;
  for (const std::string& quest : player.CurrentQuests) {
    if (which == Of::FinishedQuests && !player.IsCanCompleteQuest(quest)) continue;
    for (const QuestRequiredItem& required : Catalogue().QuestsData.RequiredItemsOf(quest)) {
      if (isMeant(required)) count += required.Amount;
    }
  }
  return count;
}

std::vector<ItemType> ItemsOf(std::string_view name) {
  const auto& members = GameData::GetItemsByGroup(GameData::GetInventoryGroupFromString(name));
  return members.empty() ? std::vector{GameData::GetInventoryItemFromString(name)} : members;
}

}  // namespace

int CountToGive(const UserData& player, std::string_view name) {
  const std::vector<ItemType> items = ItemsOf(name);
  const auto mayBeOneOfThem = [&items](const QuestRequiredItem& required) {
    const bool isGroup = required.ItemType == ItemType::None;
    return std::ranges::any_of(
        isGroup ? ItemsOf(required.ItemName) : std::vector{required.ItemType},
        [&items](ItemType item) { return Contains(items, item); });
  };
  const int held = CountForQuests(player, Of::FinishedQuests, mayBeOneOfThem);
  return std::max(0, player.GetItemsCount(name) - held);
}

ItemType NextToGive(const UserData& player, ItemGroup group) {
  ItemType last = ItemType::None;
  for (const Of which : {Of::OpenQuests, Of::FinishedQuests}) {
    for (const ItemType member : GameData::GetItemsByGroup(group)) {
      const int owned = player.GetItemsCount(member);
      const auto isIt = [member](const auto& required) { return required.ItemType == member; };
      if (owned > CountForQuests(player, which, isIt)) return member;
      if (owned > 0 && last == ItemType::None) last = member;
    }
  }
  return last;
}
