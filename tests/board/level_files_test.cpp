#include "board/level/level_files.h"

#include <gmock/gmock.h>

#include "app/consts.h"
#include "data/user_data.h"
#include "engine/files/resources.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::Ge;
using testing::IsEmpty;
using testing::Lt;

namespace {

constexpr auto kLive = LevelFileData::LevelFileState::Live;
constexpr auto kTesting = LevelFileData::LevelFileState::Testing;

LevelFilesController FilesWith(int count) {
  LevelsContainerSO levels;
  for (int id = count; id >= 1; --id) {
    levels.levels.push_back({"level_" + std::to_string(id), id, kLive});
  }
  levels.levels.push_back({"trial_2", 2, kTesting});
  levels.levels.push_back({"later", 113, kLive});
  LevelFilesController files;
  files.SetLevels(std::move(levels));
  return files;
}

UserData PlayerAt(int level) {
  UserData player;
  player.CurrentLevelNumber = level;
  player.randomlevels.assign(200, level);
  player.IsLevelSaved = true;
  return player;
}

}  // namespace

TEST(LevelFiles, GivesReleasedLevelsInTheirOrder) {
  const LevelFilesController files = FilesWith(112);
  UserData player = PlayerAt(5);
  EXPECT_EQ(files.GetLevelsAmount(), 112);
  EXPECT_EQ(files.GetLevelFile(5, player), "level_5");
  EXPECT_EQ(player.randomlevels[4], 5);
  EXPECT_TRUE(player.IsLevelSaved);
  EXPECT_EQ(files.GetRealLevelNameByTextAssetName(player), "level_6");
  player.randomlevels[4] = 112;
  EXPECT_EQ(files.GetRealLevelNameByTextAssetName(player),
            "level not found at collection. Probably the index is out of range. Index: 112");
}

TEST(LevelFiles, ReplaysAnEarlierLevelBeyondTheLast) {
  struct {
    int count, first, below;
  } const cases[] = {{112, 11, 112}, {12, 11, 12}, {3, 1, 4}};
  for (const auto& [count, first, below] : cases) {
    const LevelFilesController files = FilesWith(count);
    for (int id : {0, 150}) {
      UserData player = PlayerAt(130);
      const std::string file = files.GetLevelFile(id, player);
      const int place = player.randomlevels[129];
      EXPECT_EQ(file, "level_" + std::to_string(place));
      EXPECT_THAT(place, AllOf(Ge(first), Lt(below)));
      EXPECT_FALSE(player.IsLevelSaved);
    }
  }

  UserData player = PlayerAt(5);
  EXPECT_THAT(LevelFilesController().GetLevelFile(5, player), IsEmpty());
  EXPECT_TRUE(player.IsLevelSaved) << "no other level takes its place";
}

TEST(LevelFiles, PutsALevelUnderTestInPlaceOfTheReleasedOne) {
  LevelFilesController files = FilesWith(20);
  files.remoteValues = [] { return LevelFilesController::Testing{true, "[2, 17]"}; };
  UserData player = PlayerAt(2);
  EXPECT_EQ(files.GetLevelFile(2, player), "trial_2");
  EXPECT_FALSE(player.IsLevelSaved);
  EXPECT_TRUE(player.IsCurrentLevelTested);
  EXPECT_EQ(files.GetLevelFile(17, player), "level_17") << "it has no version under test";
  EXPECT_EQ(files.GetLevelFile(6, player), "level_6");

  EXPECT_THAT(LevelFilesController::GetNumbersListFromString("12,x7 8"), ElementsAre(12, 7, 8));
  EXPECT_THAT(LevelFilesController::GetNumbersListFromString(""), IsEmpty());
}

// The list is read by position: a gap would shift every later level away from its lessons.
TEST(LevelFiles, ShipsEveryLevelAtItsOwnNumber) {
  Resources().Open(CONTENT_FOLDER, BUILT_FOLDER);
  LevelFilesController files;
  files.LoadLevels();
  ASSERT_EQ(files.GetLevelsAmount(), Consts::LEVELS_COUNT);
  for (int level = 1; level <= Consts::LEVELS_COUNT; ++level) {
    UserData player = PlayerAt(level);
    EXPECT_EQ(files.GetLevelFile(level, player), "level_" + std::to_string(level));
  }
}
