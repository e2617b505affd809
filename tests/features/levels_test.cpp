#include <gmock/gmock.h>

#include "app/consts.h"
#include "board/cheats/coded_player.h"
#include "board/lesson_places.h"
#include "board/steps/take_steps.h"
#include "engine/basics/log.h"
#include "engine/files/resources.h"
#include "features/cheats/level_windows.h"
#include "features/cheats/unseen_level.h"
#include "tests/features/feature_fixture.h"

// Every level is played with all its features. tools/campaign does so with more seeds.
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

// Whoever clears all that there is has met every goal.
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

// The limits are made for somebody who finds the runes too, but needs longer.
TEST(OrdinaryPlayer, FindsTheRunesLaterThanWhoKnowsThem) {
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

TEST(FirstLevels, BeginWithTheMoveThatIsShownWhateverElseIsDealt) {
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
