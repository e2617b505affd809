#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "data/game_data.h"
#include "data/player_settings.h"

// A simple campaign for tests, as the real one may be tuned. Four buildings are free, the next
// asks for four runes, each later one for an anvil, and the stove brings the bomb.
inline void UseTestCampaign() {
  using enum UpgradeName;
  std::vector<UpgradeName> order{Stove, ChoppingBlock, Easel, Pond, House1};
  for (UpgradeItem& building : Catalogue().UpgradesData.UpgradeItems) {
    if (building.Type == Stove) building.BonusType = UpgradeBonus::BonusUpgradeBomb;
    if (std::ranges::count(order, building.Type) == 0) order.push_back(building.Type);
  }
  std::vector<TributeElement>& tributes = Catalogue().TributesData.TributeItems;
  tributes.clear();
  for (const UpgradeName building : order) {
    TributeElement tribute{std::string(NameOf(building)), building, {}};
    if (tributes.size() == 4) tribute.RequiredItems.push_back({"ChronicleRune", 4});
    if (tributes.size() > 4) tribute.RequiredItems.push_back({"anvil", 1});
    tributes.push_back(tribute);
  }
}

inline void CollectDueTribute() {
  for (const TributeItem& item : Settings().DueTribute().RequiredItems) {
    const ItemType type = GameData::GetInventoryItemFromString(item.Name);
    type == ItemType::None ? Player().AddItemByGroup(item.Name, item.Amount)
                           : Player().AddItem(type, item.Amount);
  }
}
