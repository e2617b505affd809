#include "data/next_to_give.h"

#include "data/game_data.h"
#include "data/user_data.h"

namespace {

int CountForQuests(const UserData& player, ItemType item) {
  int count = 0;
  for (const std::string& quest : player.CurrentQuests) {
    for (const QuestRequiredItem& required : Catalogue().QuestsData.RequiredItemsOf(quest)) {
      if (required.ItemType == item) count += required.Amount;
    }
  }
  return count;
}

}  // namespace

ItemType NextToGive(const UserData& player, ItemGroup group) {
  ItemType needed = ItemType::None;
  for (const ItemType member : GameData::GetItemsByGroup(group)) {
    const int owned = player.GetItemsCount(member);
    if (owned > CountForQuests(player, member)) return member;
    if (owned > 0 && needed == ItemType::None) needed = member;
  }
  return needed;
}
