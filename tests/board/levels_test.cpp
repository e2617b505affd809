#include <gmock/gmock.h>

#include "board/cheats/coded_player.h"
#include "board/level/cell_builder.h"
#include "board/level/level_files.h"
#include "board/level/map_reader.h"
#include "data/user_data.h"
#include "engine/basics/log.h"
#include "engine/files/resources.h"

// Every level is played to its last move with many random seeds.
class Levels : public testing::TestWithParam<int> {};

TEST_P(Levels, ArePlayedToTheLastMove) {
  constexpr std::uint64_t kSeeds = 5;
  Resources().Open(CONTENT_FOLDER, BUILT_FOLDER);
  std::vector<std::string> errors;
  ListenToLog([&](LogLevel level, std::string_view line) {
    if (level == LogLevel::Error) errors.emplace_back(line);
  });
  const std::string name = "level_" + std::to_string(GetParam());
  const auto text = Resources().Text("Data/Levels/" + name);
  ASSERT_TRUE(text);
  for (std::uint64_t seed = 1; seed <= kSeeds; ++seed) {
    UserData player;
    player.CurrentLevelNumber = GetParam();
    Random random(seed);
    MatchBoard board(player, random);
    std::optional<Map> map = ReadMap(name, *text);
    ASSERT_TRUE(map);
    CellGrid cells = BuildCells(*map);
    board.Init(std::move(*map), std::move(cells), LevelType::Normal);
    board.BoardState = GameBoardState::GBS_Normal;
    int& moves = board.MatchBoardData().MoveCount;
    moves = std::min(moves, 100);  // the first levels give more than anybody uses

    BoardHands hands(board);
    const CodedPlayer::Report report = CodedPlayer(hands, seed).Play();
    SCOPED_TRACE(fmt::format("{}, seed {}: {}", name, seed, report.why));
    EXPECT_THAT(report.faults, testing::IsEmpty());
    EXPECT_EQ(board.MatchBoardData().MoveCount, 0);
    EXPECT_THAT(errors, testing::IsEmpty());
  }
  ListenToLog({});
}

INSTANTIATE_TEST_SUITE_P(, Levels, testing::Range(1, 13));
