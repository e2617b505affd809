/*
 * Counts what a map holds by going over its layers with a table of counters. A layer is matched by
 * its name without the area number, and each placed tile that fits a row of the table raises the
 * MatchLevelInfo field that the row points to.
 */
#include "board/level/level_summary.h"

#include <algorithm>

namespace {

// What to count on layers of one kind: tiles with a property, or only those with certain values.
struct Counter {
  // The layer's name must match exactly, the property's in any case.
  std::string_view layer, property;
  std::vector<std::string_view> values;  // any when empty
  int MatchLevelInfo::*count;
};
// Rows may share a field, so the chests of both layers add up in one number. Values are in lower
// case because the properties are stored so. A crate on "Main" isn't counted, as CratesAndDirts
// looks at "Blockers" alone.
const std::vector<Counter> kCounters{
    {"Resource veins", "veintype", {}, &MatchLevelInfo::ResourseVeinsCount},
    {"TreasureChests", "ChestType", {}, &MatchLevelInfo::TreasureChestsCount},
    {"TreasureChestsMap", "ChestType", {}, &MatchLevelInfo::TreasureChestsCount},
    {"Runes", "isRune", {}, &MatchLevelInfo::RocksCount},
    {"Main", "cell_type", {"dirt", "grass", "sand"}, &MatchLevelInfo::GroundTilesCount},
    {"New", "cell_type", {"dirt", "grass", "sand"}, &MatchLevelInfo::GroundTilesCount},
    {"Blockers", "cell_type", {"crate", "ground", "topground"}, &MatchLevelInfo::CratesAndDirts},
};

bool Counts(const Counter& counter, const PropertyCollection& tile) {
  // With no values listed, presence is all that counts, and a missing property would read as "".
  if (!tile.HasProperty(counter.property)) return false;
  const std::string value = tile.GetPropertyAsString(counter.property);
  return counter.values.empty() || std::ranges::find(counter.values, value) != counter.values.end();
}

}  // namespace

LevelType LevelTypeOf(const Map& map) {
  const std::string type = map.Properties.GetPropertyAsString("leveltype");
  if (type == "cave") return LevelType::Cave;
  return type == "challenge" ? LevelType::Challenge : LevelType::Normal;
}

MatchLevelInfo SummaryOf(const Map& map, int levelNumber) {
  MatchLevelInfo info;
  info.LevelNumber = levelNumber;
  info.LevelType = LevelTypeOf(map);
  info.Scores = ScoresData(map.Properties.GetPropertyAsInt("scores"));
  info.FewestMoves = map.Properties.GetPropertyAsInt("fewestmoves");
  for (const Layer& layer : map.Layers) {
    for (const Counter& counter : kCounters) {
      if (layer.NameWithoutIndex != counter.layer) continue;
      for (const PlacedTile& tile : layer.Tiles) {
        if (!tile || !Counts(counter, tile.Tile->Properties)) continue;
        ++(info.*counter.count);
        const std::string chest = tile.Tile->Properties.GetPropertyAsString("ChestType");
        // Stays true once one counted tile has "goldenkey"; tiles without ChestType read as "" and
        // change nothing.
        info.IsGoldChest = info.IsGoldChest || chest == "goldenkey";
      }
    }
  }
  return info;
}
