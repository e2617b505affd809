#include "data/village_upgrades.h"

#include <algorithm>

#include "engine/basics/log.h"
#include "engine/files/named_fields.h"

namespace {

template <class Item, class Type>
Item ItemOfType(const std::vector<Item>& items, Type type, std::string_view what) {
  const auto found = std::ranges::find(items, type, &Item::Type);
  if (found != items.end()) return *found;
  LogWarning("{} not found; {}", what, NameOf(type));
  return items.empty() ? Item() : items.front();
}

}  // namespace

UpgradeItem VillageUpgradesSO::GetUpgrade(UpgradeName upgradeName) const {
  return ItemOfType(UpgradeItems, upgradeName, "UpgradeData");
}

void VillageUpgradesSO::UpdatePrice(std::string_view upgradeName, int gold, int wood, int stone) {
  const auto found = std::ranges::find_if(UpgradeItems, [&](const UpgradeItem& item) {
    return EqualsIgnoringCase(item.Name, upgradeName);
  });
  if (found != UpgradeItems.end()) found->Price = {gold, wood, stone};
}

BonusItem BonusesSO::GetBonus(UpgradeBonus bonusType) const {
  return ItemOfType(BonusItems, bonusType, "BonusData");
}

void UpgradeItem::Fields(FieldVisitor& field) {
  FIELDS(Name, Type, Icon, Price, PanelOffset, BonusType, BonusAmount);
}

void BonusItem::Fields(FieldVisitor& field) {
  FIELDS(Name, Type, LocalerTextID, Icon);
}
