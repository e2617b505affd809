#include <gmock/gmock.h>

#include "features/portal_strategy.h"
#include "tests/features/feature_fixture.h"

namespace {

// An area with two gems, and another that only the portal leads to.
FeatureBoard PortalLevel(UserData player = {}) {
  LevelText level;
  level.Ground("Main", {"____.....", "____.....", "____.....", "____.....", "........."});
  level.Ground("New-2", {".....____", ".....____", ".....____", ".....____", "........."});
  level.Layer("Portal-1", {"pPp......", "ppp......", ".........", ".........", "........."},
              {{'P', {{"obstacletype", "portal"}}}, {'p', {}}},
              {{"GemsAreaIndex", "0"}, {"LinkedAreaIndex", "2"}, {"GemsCount", "2"}});
  level.Layer("Portal-2", {"......pPp", "......ppp", ".........", ".........", "........."},
              {{'P', {{"obstacletype", "portal"}}}, {'p', {}}},
              {{"GemsAreaIndex", "2"}, {"LinkedAreaIndex", "0"}});
  return FeatureBoard(std::move(level), 7, std::move(player), 1,
                      std::make_unique<PortalStrategy>());
}

Cell* FindGem(FeatureBoard& level) {
  const auto found = std::ranges::find_if(level.board.Cells(), &Cell::IsGem);
  return found == level.board.Cells().end() ? nullptr : found;
}

// Moves the gem to the lower edge.
void BringDown(FeatureBoard& level, Cell& gem) {
  Cell& lowest = level.At(gem.BoardPos.x, 3);
  level.board.SetChip(lowest, gem.ChipType);
  level.board.SetChip(gem, 1);
  level.board.SetBoardValue(BoardValueType::BVT_CheckGems);
}

bool IsOpen(FeatureBoard& level, int portal) {
  return level.Data().ObstaclesData.Find(portal)->Unlocked;
}

void Tap(FeatureBoard& level, BoardPos at) {
  level.board.MousePos = level.board.Camera().WorldToScreen(WorldPosOf(at));
  level.Frames(1);
  level.board.SetBoardValue(BoardValueType::BVT_OnMouseDown);
  level.Seconds(2.1f);
}

}  // namespace

TEST(Portals, OpenBothEndsWithTheLastGem) {
  FeatureBoard first = PortalLevel();
  EXPECT_EQ(std::ranges::count_if(first.board.Cells(), &Cell::IsGem), 2);
  BringDown(first, *FindGem(first));
  first.Seconds(2);
  EXPECT_EQ(std::ranges::count_if(first.board.Cells(), &Cell::IsGem), 1);
  EXPECT_FALSE(IsOpen(first, 1000));
  EXPECT_FALSE(first.At(6, 3).Visible);
  first.board.SaveCurrentLevel();
  first.player.IsLevelSaved = true;

  FeatureBoard second = PortalLevel(first.player);
  ASSERT_EQ(std::ranges::count_if(second.board.Cells(), &Cell::IsGem), 1);
  BringDown(second, *FindGem(second));
  second.board.SaveCurrentLevel();  // before anything has opened
  second.player.IsLevelSaved = true;
  second.Seconds(2);

  FeatureBoard third = PortalLevel(second.player);
  third.Seconds(1);
  for (FeatureBoard* level : {&second, &third}) {
    EXPECT_TRUE(IsOpen(*level, 1000));
    EXPECT_TRUE(IsOpen(*level, 1002));
    EXPECT_TRUE(level->At(6, 3).Visible);
    EXPECT_FALSE(level->At(6, 3).Locked);
    Tap(*level, {1, 1});
    EXPECT_EQ(level->Data().ActiveArea, 2);
    Tap(*level, {7, 1});
    EXPECT_EQ(level->Data().ActiveArea, 0);
  }
}

TEST(Portals, ShowWhereTheirGemsMustGo) {
  FeatureBoard level = PortalLevel();
  const Cell& gem = *FindGem(level);
  level.Seconds(6.9f);
  EXPECT_THAT(level.view.effects, testing::IsEmpty());
  level.Seconds(6);
  const std::pair arrow{std::string("Arrow_fall"), gem.BoardPos + BoardPos{0, 1}};
  EXPECT_THAT(level.view.effects, testing::Contains(arrow));
}
