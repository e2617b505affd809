#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "data/save_records.h"

// A building of the village: what it costs and what it gives.
struct UpgradeItem {
  std::string Name;
  UpgradeName Type{};
  std::string Icon;        // path of the picture
  std::vector<int> Price;  // gold, wood, stone
  Vec2 PanelOffset;        // moves the building's pop-up
  UpgradeBonus BonusType{};
  int BonusAmount = 0;  // the number in the bonus's description

  void Fields(FieldVisitor& field);
};

struct VillageUpgradesSO {
  std::vector<UpgradeItem> UpgradeItems;

  // Returns the first building, and logs a warning, if there is none of that name.
  UpgradeItem GetUpgrade(UpgradeName upgradeName) const;
  void UpdatePrice(std::string_view upgradeName, int gold, int wood, int stone);

  void Fields(FieldVisitor& field) { field("UpgradeItems", UpgradeItems); }
};

struct BonusItem {
  std::string Name;
  UpgradeBonus Type{};
  std::string LocalerTextID;  // end of the text keys "UpgradesBonuses." and "UpgradeBonusDescr."
  std::string Icon;

  void Fields(FieldVisitor& field);
};

struct BonusesSO {
  std::vector<::BonusItem> BonusItems;

  BonusItem GetBonus(UpgradeBonus bonusType) const;  // like `GetUpgrade`

  void Fields(FieldVisitor& field) { field("BonusItems", BonusItems); }
};

// The tributes in order. Each unlocks a building; the first ones cost nothing.
struct TributeSO {
  std::vector<TributeElement> TributeItems;

  void Fields(FieldVisitor& field) { field("TributeItems", TributeItems); }
};
