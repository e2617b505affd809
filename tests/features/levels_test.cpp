#include <gmock/gmock.h>

#include "board/cheats/coded_player.h"
#include "board/level/map_reader.h"
#include "board/steps/take_steps.h"
#include "engine/basics/log.h"
#include "engine/files/resources.h"
#include "tests/features/feature_fixture.h"
#include "tests/features/level_windows.h"

namespace {

class LevelHands : public BoardHands {
 public:
  explicit LevelHands(MatchBoard& playedBoard) : BoardHands(playedBoard), _windows(playedBoard) {}

  bool OpenSomething() override { return _windows.OpenSomethingOrFinish(); }

  bool UsePowerUp(BoardPos at) override { return _windows.UsePowerUp(at); }

 private:
  LevelWindows _windows;
};

}  // namespace

// Every level is played with all its features.
class LevelPlay : public testing::TestWithParam<int> {};

TEST_P(LevelPlay, IsWonMoreOftenThanLost) {
  constexpr std::uint64_t kSeeds = 20;
  Resources().Open(CONTENT_FOLDER, BUILT_FOLDER);
  Catalogue().Load();  // other tests change it
  std::vector<std::string> errors;
  ListenToLog([&](LogLevel level, std::string_view line) {
    if (level == LogLevel::Error) errors.emplace_back(line);
  });
  const std::string name = "level_" + std::to_string(GetParam());
  const auto text = Resources().Text("Data/Levels/" + name);
  ASSERT_TRUE(text);
  unsigned won = 0;
  std::string lost;
  for (std::uint64_t seed = 1; seed <= kSeeds; ++seed) {
    UserData player;
    player.CurrentLevelNumber = GetParam();
    player.SetTutorialShowed("Tutorial_65");
    for (const PowerUpType type :
         {PowerUpType::Bomb, PowerUpType::Lightning, PowerUpType::Tornado}) {
      player.PowerUpsState[type] = 1;
    }
    Random random(seed);
    MatchBoard board(player, random);
    AddLevelStrategies(board, false);
    std::optional<Map> map = ReadMap(name, *text);
    ASSERT_TRUE(map);
    CellGrid cells = BuildCells(*map);
    board.Init(std::move(*map), std::move(cells), LevelType::Normal);
    while (board.BoardState == GameBoardState::GBS_StartLevelAnimation) board.Update(0.05f);

    LevelHands hands(board);
    const CodedPlayer::Report report = CodedPlayer(hands, seed).Play();
    EXPECT_THAT(report.faults, testing::IsEmpty()) << name << ", seed " << seed;
    won += report.isWon;
    if (!report.isWon) lost += fmt::format("  seed {}: {}\n", seed, report.why);
  }
  ListenToLog({});
  EXPECT_THAT(errors, testing::IsEmpty());
  EXPECT_GE(won, kSeeds / 2) << lost;
}

// Whoever clears all that there is has met every goal.
TEST_P(LevelPlay, CanBeCompleted) {
  constexpr int kRounds = 12;
  ShippedLevel level(GetParam(), {});
  MatchBoard& board = level.board;
  MatchBoardData& data = board.MatchBoardData();
  LevelWindows windows(board);
  const auto wait = [&board] {
    for (int i = 0; i < 70; ++i) board.Update(0.1f);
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
    }
    if (windows.OpenSomething()) wait();
  }
  for (const ResourceVein& vein : data.ResourceVeinsData) {
    board.SetBoardValue(BoardValueType::BVT_DepleteVeinByCheat, 0, 0, vein.CenterPos());
  }
  data.CheckBadge();
  EXPECT_TRUE(data.BadgeStatistic.Badge);
  EXPECT_EQ(data.BadgeStatistic.CollectedItems, data.BadgeStatistic.TotalItems);
}

INSTANTIATE_TEST_SUITE_P(, LevelPlay, testing::Range(1, 13));
