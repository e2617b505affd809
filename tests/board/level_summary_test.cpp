#include "board/level/level_summary.h"

#include <gtest/gtest.h>

#include <deque>

TEST(LevelSummary, CountsWhatALevelHolds) {
  Map map;
  std::deque<Tile> tiles;
  const auto lay = [&](std::string_view layer, std::string_view property, std::string_view value,
                       int count) {
    tiles.emplace_back().Properties.Add(property, value);
    Layer& added = map.Layers.emplace_back();
    added.NameWithoutIndex = layer;
    added.Tiles.resize(20);  // most places are empty
    for (int i = 0; i < count; ++i) added.Tiles[static_cast<std::size_t>(i)].Tile = &tiles.back();
  };
  lay("Resource veins", "veintype", "rt_gold", 2);
  lay("TreasureChests", "ChestType", "item", 1);
  lay("TreasureChestsMap", "ChestType", "goldenkey", 2);
  lay("Runes", "isRune", "1", 3);
  lay("Runes", "order", "1", 9);
  lay("Main", "cell_type", "dirt", 4);
  lay("New", "cell_type", "sand", 5);
  lay("New", "cell_type", "empty", 9);
  lay("Blockers", "cell_type", "topground", 6);
  lay("Blockers", "cell_type", "ice", 9);
  map.Properties.Add("leveltype", "Cave");

  const MatchLevelInfo info = SummaryOf(map, 12);
  EXPECT_EQ(info.ResourseVeinsCount, 2);
  EXPECT_EQ(info.TreasureChestsCount, 3);
  EXPECT_TRUE(info.IsGoldChest);
  EXPECT_EQ(info.RocksCount, 3);
  EXPECT_EQ(info.GroundTilesCount, 9);
  EXPECT_EQ(info.CratesAndDirts, 6);
  EXPECT_EQ(info.LevelType, LevelType::Cave);
  EXPECT_EQ(info.LevelNumber, 12);
  EXPECT_EQ(info.Scores.StarPointsNeeded, (std::vector<int>{1300, 1600, 2000}));
}
