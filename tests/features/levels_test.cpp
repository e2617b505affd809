#include <gmock/gmock.h>

#include <set>

#include "app/consts.h"
#include "board/camera/board_camera_scaler.h"
#include "board/cheats/coded_player.h"
#include "board/lesson_places.h"
#include "board/steps/take_steps.h"
#include "engine/basics/lists.h"
#include "engine/basics/log.h"
#include "engine/files/resources.h"
#include "features/cheats/level_windows.h"
#include "features/cheats/unseen_level.h"
#include "tests/features/feature_fixture.h"

// Plays every level with all its features. tools/campaign does so with more seeds.
class LevelPlay : public testing::TestWithParam<int> {};

TEST_P(LevelPlay, IsWonWithinItsLimit) {
  constexpr std::uint64_t kTries = 3;
  Resources().Open(CONTENT_FOLDER, BUILT_FOLDER);
  Catalogue().Load();  // other tests change it
  std::vector<std::string> errors;
  ListenToLog([&](LogLevel level, std::string_view line) {
    if (level == LogLevel::Error) errors.emplace_back(line);
  });
  CodedPlayer::Report report;
  for (std::uint64_t seed = 1; seed <= kTries && !report.isWon; ++seed) {
    UserData player = ModestPlayer(GetParam());
    report = UnseenLevel(player, seed).Play(MoveChooser::Aim::Runes);
    EXPECT_THAT(report.faults, testing::IsEmpty()) << "seed " << seed;
  }
  ListenToLog({});
  EXPECT_THAT(errors, testing::IsEmpty());
  EXPECT_TRUE(report.isWon) << report.why;
}

// Clearing everything meets every goal.
TEST_P(LevelPlay, CanBeCompleted) {
  constexpr int kRounds = 7;
  ShippedLevel level(GetParam(), {});
  MatchBoard& board = level.board;
  MatchBoardData& data = board.MatchBoardData();
  LevelWindows windows(board);
  const auto wait = [&board] {
    for (int i = 0; i < 70; ++i) board.Update(0.1f);
  };
  const auto openAt = [&](BoardPos at) {
    board.MoveCameraToPos(at, 0);
    if (windows.OpenSomething()) wait();
  };
  for (int round = 0; round < kRounds; ++round) {
    for (Cell& cell : board.Cells()) {
      if (!cell.Visible || cell.CellType == CellType::CT_Rune) continue;
      if (cell.IsIce()) board.BreakIce(cell, cell.Ice);
      while (cell.IsChain()) board.BreakChain(cell);
      if (cell.HasClearableTile() || cell.TileType == TileType::TT_ItemRock) {
        board.AddParalelAction(std::make_shared<GetTileAction>(board, cell));
      }
    }
    wait();
    for (const auto& [id, obstacle] : data.ObstaclesData) {
      level.player.Resources[obstacle.Price.resource] = 1000;
      if (CanOpen(board, obstacle)) openAt(obstacle.Center);
    }
    for (const TreasureChest& chest : data.TreasureChestsData) {
      if (CanOpen(board, chest)) openAt(chest.Pos);
    }
  }
  for (const ResourceVein& vein : data.ResourceVeinsData) {
    board.SetBoardValue(BoardValueType::BVT_DepleteVeinByCheat, 0, 0, vein.CenterPos());
  }
  data.CheckBadge();
  EXPECT_TRUE(data.BadgeStatistic.Badge);
  EXPECT_EQ(data.BadgeStatistic.CollectedItems, data.BadgeStatistic.TotalItems);
}

// A phone's camera, which shows the fewest rows
struct PhoneCamera : BoardCamera {
  Vec2 ScreenSize() const override { return {2340, 1080}; }
  Vec2 WorldToScreen(Vec2 world) const override {
    const float pixels = 1080 / (2 * BoardCameraScaler::SizeFor(2340, 1080));
    return (world - Position()) * pixels + ScreenSize() / 2;
  }
  bool Shows(const Cell& cell) const {  // above the power-up bar
    const Vec2 at = WorldToScreen(WorldPosOf(cell.BoardPos));
    return at.x > 0 && at.x < 2340 && at.y > 150 && at.y < 1080;
  }
};

// Counts the rows of open land: those in `sight`, or all if it is null
long RowsOfLand(MatchBoard& board, const PhoneCamera* sight) {
  std::set<int> rows;
  for (const Cell& cell : board.Cells()) {
    const bool isLand = cell.Visible && (cell.Enabled || cell.IsBlocker());
    if (isLand && (!sight || sight->Shows(cell))) rows.insert(cell.BoardPos.y);
  }
  return std::ssize(rows);
}

// Jumps to each lock as soon as it is visible, when there is the least open land.
TEST_P(LevelPlay, ShowsEachLockWithRoomToPlay) {
  constexpr long kRows = 5;
  PhoneCamera camera;
  ShippedLevel level(GetParam(), {}, 1, &camera);
  MatchBoard& board = level.board;
  std::vector<int> seen;
  for (std::size_t opened = 0;;) {
    for (const auto& [id, obstacle] : board.MatchBoardData().ObstaclesData) {
      const auto isShown = [](const Cell* cell) { return cell->ShowsPart(CellPart::Geometry); };
      if (Contains(seen, id) || std::ranges::none_of(obstacle.Cells, isShown)) continue;
      seen.push_back(id);
      const Cell* aim = board.FindTheNearesValidCell(obstacle.Center);
      ASSERT_TRUE(aim && aim->IsChip());
      board.MoveCameraToPosWithZoom(aim->BoardPos, 0);
      EXPECT_GE(RowsOfLand(board, &camera), std::min(kRows, RowsOfLand(board, nullptr))) << id;
      EXPECT_TRUE(camera.Shows(*board.GetCell(obstacle.Center))) << id;
    }
    if (opened == seen.size()) return;
    for (; opened < seen.size(); ++opened) {
      EventManager::OnPlayObstacleUnlockAnimEvent.Call({{"obstacleId", seen[opened]}});
      for (int i = 0; i < 40; ++i) board.Update(0.1f);
    }
  }
}

// In a window as wide as high, the first view already shows level 89's hidden area.
TEST(HiddenArea, CountsEvenIfItIsInSightFromTheStart) {
  struct : BoardCamera {
    Vec2 ScreenSize() const override { return {960, 1080}; }
  } camera;
  ShippedLevel level(89, {}, 1, &camera);
  level.board.MatchBoardData().MovesUsed = 1;
  level.board.CameraMovedToBoard(false);
  for (int i = 0; i < 100; ++i) level.board.Update(0.05f);
  EXPECT_TRUE(level.board.MatchBoardData().BadgeStatistic.BonusGoal);
}

// The limits are made for players who find the runes too, but need longer.
TEST(OrdinaryPlayer, NeedsMoreMovesThanTheBestPlayer) {
  constexpr int kLevel = 44, kTries = 5, kManyMoves = 600;
  Resources().Open(CONTENT_FOLDER, BUILT_FOLDER);
  Catalogue().Load();
  const auto movesOf = [](CodedPlayer::Skill skill) {
    int moves = 0;
    for (std::uint64_t seed = 1; seed <= kTries; ++seed) {
      UserData player = ModestPlayer(kLevel);
      UnseenLevel level(player, seed);
      level.Board().MatchBoardData().MoveCount = kManyMoves;
      const CodedPlayer::Report report = level.Play(MoveChooser::Aim::Runes, skill);
      EXPECT_TRUE(report.isWon) << "seed " << seed << ": " << report.why;
      moves += report.moves;
    }
    return moves;
  };
  EXPECT_GT(movesOf(CodedPlayer::Skill::Ordinary), movesOf(CodedPlayer::Skill::Best));
}

INSTANTIATE_TEST_SUITE_P(, LevelPlay, testing::Range(1, Consts::LEVELS_COUNT + 1));

TEST(FirstLevels, BeginWithTheMoveThatTheirLessonShows) {
  for (const int number : {1, 2}) {
    for (std::uint64_t seed = 1; seed <= 20; ++seed) {
      ShippedLevel level(number, {}, seed);
      for (int i = 0; i < 20; ++i) level.board.Update(0.1f);
      for (const auto& [at, colour] : ChipsOfLesson(number)) {
        ASSERT_EQ(level.board.GetCell(at)->ChipType, colour) << at.ToString() << ", " << seed;
      }
    }
  }
}
