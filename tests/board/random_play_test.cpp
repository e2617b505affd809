#include <gtest/gtest.h>

#include <fstream>
#include <sstream>

#include "board/cell_builder.h"
#include "board/map_reader.h"
#include "board/match_board.h"
#include "board/strategies/bonus_upgrades_strategy.h"
#include "board/strategies/save_load_strategy.h"
#include "board/strategies/signals_strategy.h"
#include "board/strategies/start_end_sequence_strategy.h"
#include "board/strategies/statistic_strategy.h"
#include "data/user_data.h"

namespace {

constexpr float kFrame = 1.0f / 60;

Map ReadLevel(int level) {
  const std::string name = "level_" + std::to_string(level);
  std::ifstream file(CONTENT_FOLDER "/Data/Levels/" + name + ".tmx");
  std::stringstream text;
  text << file.rdbuf();
  return ReadMap(name, text.str()).value();
}

// Plays the moves that the board offers, in a level as it is shipped.
class Game {
 public:
  Game(int level, std::uint64_t seed) : _random(seed), _board(_player, _random) {
    _player.CurrentLevelNumber = level;
    _player.SetTutorialShowed("Tutorial_65");
    _player.Spawner = true;
    _board.AddBoardStrategy(std::make_unique<SaveLoadStrategy>());
    _board.AddBoardStrategy(std::make_unique<StatisticStrategy>());
    _board.AddBoardStrategy(std::make_unique<SignalsStrategy>());
    _board.AddBoardStrategy(std::make_unique<StartEndSequenceStrategy>(false));
    _board.AddBoardStrategy(std::make_unique<BonusUpgradesStrategy>());
    Map map = ReadLevel(level);
    CellGrid cells = BuildCells(map);
    _board.Init(std::move(map), std::move(cells), LevelType::Normal);
  }

  void Play() {
    while (_board.BoardState == GameBoardState::GBS_StartLevelAnimation) _board.Update(kFrame);
    while (_board.BoardState == GameBoardState::GBS_Normal) {
      Move();
      if (!ComeToRest()) return;
      CheckAtRest();
      if (testing::Test::HasFailure()) return;
    }
  }

  int MovesUsed() { return _board.MatchBoardData().MovesUsed; }

 private:
  bool ComeToRest() {
    for (int frame = 0; frame < 60 * 60; ++frame) {
      _board.Update(kFrame);
      if (_board.RunningActions().empty() && _board.RefreshType == RefreshType::RT_None) {
        return true;
      }
    }
    ADD_FAILURE() << "something never ends";
    return false;
  }

  void CheckAtRest() {
    EXPECT_EQ(_board.FallCount, 0);
    EXPECT_TRUE(_board.JustSwapedCells.empty());
    EXPECT_TRUE(_board.MatchCore.GetMachedCells().empty());
    // Held chips may keep others from coming down.
    const bool canHaveHoles = std::ranges::any_of(_board.Cells(), &Cell::IsHeld);
    for (const Cell& cell : _board.Cells()) {
      const bool isOpen = cell.Enabled && cell.Visible;
      if (isOpen && (cell.Locked || (!cell.IsChip() && !canHaveHoles))) {
        ADD_FAILURE() << cell.BoardPos.ToString() << (cell.Locked ? " is locked" : " is empty");
      }
    }
  }

  void Move() {
    if (_random.Range(0, 8) == 0) Wander();
    const CellList moves = _board.MatchCore.GetCanMatch(_board.ActiveRect);
    if (Cell* special = AnySpecialChip()) {
      Cell* beside = _board.GetCell(special->BoardPos + BoardPos{1, 0});
      if (_board.SwapCell(special, beside)) return;
      _board.UseMove();
      _board.BlowSpecialChip(*special);
    } else if (moves.empty()) {  // the board finds out by itself and deals new chips
      for (int frame = 0; frame < 60 * 8; ++frame) _board.Update(kFrame);
    } else {
      const int move = _random.Range(0, static_cast<int>(moves.size()) / 2) * 2;
      const auto at = static_cast<std::size_t>(move);
      EXPECT_TRUE(_board.SwapCell(moves[at], moves[at + 1]));
    }
  }

  // To another open place of the map
  void Wander() {
    CellGrid& cells = _board.Cells();
    for (int tries = 0; tries < 100; ++tries) {
      const Cell* cell =
          cells.Get(_random.Range(0, cells.Width()), _random.Range(0, cells.Height()));
      if (cell->IsChip() && cell->AreaIndex == 0) return _board.MoveCameraToPos(cell->BoardPos, 0);
    }
  }

  Cell* AnySpecialChip() {
    const auto found = std::ranges::find_if(_board.Cells(), [this](const Cell& cell) {
      return cell.IsGlowingChip() && _board.IsCellInActiveRect(cell);
    });
    return found == _board.Cells().end() ? nullptr : &*found;
  }

  UserData _player;
  Random _random;
  MatchBoard _board;
};

TEST(RandomPlay, NeverLosesAChipOrGetsStuck) {
  for (int level = 1; level <= 12; ++level) {
    for (std::uint64_t seed = 1; seed <= 2; ++seed) {
      SCOPED_TRACE("level " + std::to_string(level) + ", seed " + std::to_string(seed));
      Game game(level, seed);
      game.Play();
      if (HasFailure()) return;
      EXPECT_GE(game.MovesUsed(), 20);
    }
  }
}

}  // namespace
