#include "data/save_records.h"

#include <gmock/gmock.h>

#include "data/user_data.h"

namespace {

template <class T>
T FromText(const std::string& json) {
  T record;
  FromJson(JsonDocument(json).Root(), record);
  return record;
}

}  // namespace

TEST(SaveRecords, AnEmptySaveHasItsFormatAndExactTicks) {
  StandaloneSavedData save;
  save.SaveTimeStamp = 637430687999999999;
  EXPECT_EQ(ToJsonText(save),
            R"({"Users":{"_keys":[],"_values":[]},"LevelsInfo":{"_keys":[],"_values":[]},)"
            R"("CurrentUser":"","UserSelectionNormX":0,"UserSelectionNormY":0,)"
            R"("ApplicationVersion":0,"StructureVersion":0,"SaveTimeStamp":637430687999999999,)"
            R"("SaveID":0,"FacebookID":""})");
  EXPECT_EQ(FromText<StandaloneSavedData>(ToJsonText(save)).SaveTimeStamp, save.SaveTimeStamp);
}

TEST(SaveRecords, ACellPacksItsFlags) {
  CellSaveData cell;
  cell.Visible = cell.Enabled = true;
  EXPECT_NE(ToJsonText(cell).find(R"("BoardPos":{"x":0,"y":0},"SV":"TFFTFFF","High)"),
            std::string::npos);
  EXPECT_EQ(FromText<CellSaveData>(R"({"SV":"TTFTFFT"})").Letters(), "TTFTFFT");
  EXPECT_EQ(FromText<CellSaveData>(R"({"SV":"TTFTFF"})").Letters(), "FFFFFFF");
}

TEST(SaveRecords, AMapKeepsItsOrder) {
  using Counts = OrderedMap<std::string, int>;
  const auto read = [](const std::string& json) {
    Counts counts;
    FieldType<Counts>::FromJson(counts, JsonDocument(json).Root());
    return counts;
  };
  EXPECT_EQ(read(R"({"_keys":["b","a","c"],"_values":[1,2]})"), (Counts{{"b", 1}, {"a", 2}}));
  EXPECT_EQ(read(R"({"b":1,"a":2})"), (Counts{{"b", 1}, {"a", 2}}));

  // Larger maps use another kind of lookup.
  OrderedMap<int, int> map;
  for (int i = 0; i < 1000; ++i) map[i * 10'000] = i;
  map[5 * 10'000] = -5;
  EXPECT_TRUE(map.Remove(0));
  EXPECT_FALSE(map.Remove(1));
  EXPECT_EQ(map.begin()->first, 10'000);
  EXPECT_EQ(map.Get(5 * 10'000), -5);
  EXPECT_EQ(map.Get(999 * 10'000), 999);
  EXPECT_EQ(map.size(), 999u);
}

TEST(SaveRecords, AFreshLevelNamesItsResourcesInOrder) {
  EXPECT_NE(ToJsonText(SavedLevelData())
                .find(R"("CollectedResources":{"_keys":[1,2,0,4,3],"_values":[0,0,0,0,0]})"),
            std::string::npos);
}

TEST(SaveRecords, APlayerIsRestoredCompletely) {
  // Every 0 and false is changed, so that any field that gets lost makes a difference.
  const std::string fresh = ToJsonText(UserData());
  std::string other = fresh;
  for (std::size_t at = 0; (at = other.find_first_of("0", at)) != std::string::npos; ++at) {
    if (other[at - 1] == ':') other[at] = '1';
  }
  for (std::size_t at = 0; (at = other.find("false", at)) != std::string::npos;) {
    other.replace(at, 5, "true");
  }
  EXPECT_EQ(ToJsonText(FromText<UserData>(other)), other);
  EXPECT_NE(other, fresh);
}

TEST(BoardRecords, StarsTakeSharesOfTheLevelsPoints) {
  EXPECT_THAT(ScoresData(0).StarPointsNeeded, testing::ElementsAre(1300, 1600, 2000));
  EXPECT_THAT(ScoresData(1500).StarPointsNeeded, testing::ElementsAre(970, 1200, 1500));
  EXPECT_THAT(ScoresData(3000).StarPointsNeeded, testing::ElementsAre(1940, 2400, 3000));
}

TEST(BoardRecords, ACompleteLevelScoresAHundred) {
  BadgeStatistic bare;
  bare.MapExplored = 100;
  BadgeStatistic full = bare;
  full.ClearedCrates = full.TotalCrates = 3;
  full.GroundTilesCollected = full.GroundTilesTotal = 5;
  full.ItemsInStonesCollected = full.ItemsInStonesTotal = 2;
  full.TrasureChestsOpened = full.TrasureChestsTotal = 1;
  full.ResourceVeinsTotal = 2;
  full.resourseColected = 100;
  full.BonusGoal = true;
  EXPECT_FLOAT_EQ(GetBadgePoints(bare, 2), 100);
  EXPECT_FLOAT_EQ(GetBadgePoints(full, 3), 100);
  EXPECT_FLOAT_EQ(GetBadgePoints(full, 4), 100);
  full.BonusGoal = false;
  full.TrasureChestsOpened = 0;
  EXPECT_FLOAT_EQ(GetBadgePoints(full, 4), 89);
}
