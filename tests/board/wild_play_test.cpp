/*
 * Plays thirty seeded games of random swaps, with camera moves and saves in between, and then
 * checks that the board has come to rest without faults. WildGround builds the random cells, the
 * test plays on them, and FaultsAtRest lists what is still wrong as text, so an empty string means
 * success. One random generator serves the ground, the board and the moves, so the order of its
 * draws matters: an extra draw changes what follows for that seed.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "board/strategies/save_load_strategy.h"
#include "tests/board/board_fixture.h"

namespace {

// Ground with many special chips, some crates, and border that juts into it
CellGrid WildGround(Random& chance) {
  constexpr int kWidth = 44, kHeight = 34, kJuts = 14;
  std::vector<std::string> rows(kHeight, std::string(kWidth, '#'));
  for (std::size_t y = 1; y + 1 < kHeight; ++y) {
    for (std::size_t x = 2; x + 2 < kWidth; ++x) {
      constexpr std::string_view kLetters = "112233445512345AABBX";
      // Of the 20 letters each digit from 1 to 5 appears three times, so a repeated letter is
      // simply a heavier weight.
      rows[y][x] = kLetters[static_cast<std::size_t>(chance.Range(0, kLetters.size()))];
    }
  }
  for (int i = 0; i < kJuts; ++i) {
    // The ranges keep each jut inside the text: x is at most 35 and width at most 6, so it ends
    // before column 41, and y is at most 29, so its last row is 31 of 33.
    const auto x = static_cast<std::size_t>(chance.Range(2, kWidth - 8));
    const auto y = static_cast<std::size_t>(chance.Range(1, kHeight - 4));
    const auto width = static_cast<std::size_t>(chance.Range(1, 7));
    for (std::size_t row = y; row < y + 3; ++row) rows[row].replace(x, width, width, '#');
  }
  CellGrid cells = TextCells::Read({rows.begin(), rows.end()});
  for (Cell& cell : cells) {
    if (cell.IsChip() && chance.Range(0, 4) == 0) cell.TileType = TileType::TT_Grass;
  }
  return cells;
}

std::string FaultsAtRest(MatchBoard& board) {
  std::string faults;
  const auto check = [&](bool isFault, std::string_view what, BoardPos at = {}) {
    if (isFault) faults += fmt::format("{} {}\n", what, at.ToString());
  };
  check(board.FallCount != 0, "something still counts as moving");
  check(!board.MatchCore.GetMachedCells().empty(), "matching chips are left");
  for (const Cell& cell : board.Cells()) {
    check(cell.Locked, "locked for ever:", cell.BoardPos);
    check(cell.Enabled && !cell.IsChip(), "a hole:", cell.BoardPos);
    check(cell.ChipAttributes.Has(CellAttribute::CA_SpecialChecked), "a dud:", cell.BoardPos);
  }
  return faults;
}

// Swapping chips while others fall, wandering about and saving now and then must do no harm.
TEST(WildPlay, LeavesNothingUndone) {
  for (std::uint64_t seed = 1; seed <= 30; ++seed) {
    Random chance(seed);
    UserData player;
    player.CurrentLevelNumber = 7;
    MatchBoard board(player, chance);
    board.AddBoardStrategy(std::make_unique<SaveLoadStrategy>());
    Map map;
    map.Properties.Add("Timer", "0:10:0");
    map.Properties.Add("StartingPoint", "20,15");
    board.Init(std::move(map), WildGround(chance), LevelType::Normal);
    board.BoardState = GameBoardState::GBS_Normal;
    for (int move = 0; move < 60; ++move) {
      const BoardPos at = board.CenterPos() + BoardPos{chance.Range(-10, 10), chance.Range(-6, 6)};
      const BoardPos side = chance.Range(0, 2) == 0 ? BoardPos{1, 0} : BoardPos{0, 1};
      board.SwapCell(board.GetCell(at), board.GetCell(at + side));
      for (int frames = chance.Range(0, 40); frames > 0; --frames) board.Update(1 / 60.0f);
      if (chance.Range(0, 2) == 0) {
        board.MoveCameraToPos({chance.Range(10, 34), chance.Range(7, 27)}, 0);
      }
      if (chance.Range(0, 30) == 0) board.SaveCurrentLevel();
    }
    // 3600 frames of 1/60 s give falling chips a minute of game time to settle, since FaultsAtRest
    // counts anything still moving as a fault.
    constexpr int kLongestCascade = 60 * 60;
    for (int frame = 0; frame < kLongestCascade; ++frame) board.Update(1 / 60.0f);
    EXPECT_THAT(FaultsAtRest(board), testing::IsEmpty()) << "seed " << seed;
  }
}

}  // namespace
