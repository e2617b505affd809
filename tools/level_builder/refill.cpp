/*
 * Plays the game's own refill on a simulated board to find cells that no chip reaches. For each
 * stage `FindDryCells` builds a new board from cells that `Open` has altered. `RefillAround` then
 * empties the view at a grid of positions and lets `Settle` step the board. Finds from all stages
 * gather in one list, which is sorted and freed of duplicates at the end.
 */
#include "refill.h"

#include <algorithm>

#include "board/level/cell_builder.h"
#include "board/level/map_reader.h"
#include "board/match_board.h"
#include "data/user_data.h"

namespace {

constexpr int kAnyLevel = 20;  // without tutorials

enum class Stage { AtStart, AreasOpen, BlockersGone };

// Stages build on each other: the last one also opens the areas. A crate becomes a normal cell
// without a chip, to be filled like the others.
void Open(Cell& cell, Stage stage) {
  if (stage == Stage::AtStart) return;
  if (cell.AreaIndex >= 0) {
    cell.Locked = false;
    cell.Visible = true;
  }
  if (cell.TileAttributes.Has(CellAttribute::CA_OB_OpenOnRepair)) cell.Enabled = true;
  if (stage == Stage::AreasOpen) return;
  cell.Ice = cell.Chain = 0;
  if (cell.CellType != CellType::CT_Crate) return;
  cell.Enabled = true;
  cell.CellType = CellType::CT_Normal;
  cell.TileType = TileType::TT_Normal_2;
  cell.ChipType = 0;
}

// Runs the board until it is at rest; false if that takes too long.
bool Settle(MatchBoard& board) {
  constexpr int kFrames = 20 * 180;  // below a slanted rim, chips arrive one by one
  board.SetMustRefresh(RefreshType::RT_Normal);
  for (int frame = 0; frame < kFrames; ++frame) {
    if (board.RunningActions().empty() && board.RefreshType == RefreshType::RT_None) return true;
    board.Update(0.05f);
  }
  return false;
}

void RefillAround(MatchBoard& board, BoardPos middle, std::vector<BoardPos>& dry) {
  board.MoveCameraToPos(middle, 0);
  // Cells at the sides are filled when the player moves on.
  const BoardRect rect = board.ActiveRect.Shrunk(3, 0, 3, 1);
  for (Cell& cell : board.Cells()) {
    if (board.IsCellInActiveRect(cell) && cell.WillHaveChip()) board.SetChip(cell, 0);
  }
  const bool isAtRest = Settle(board);
  for (const Cell& cell : board.Cells()) {
    const bool isDry = cell.WillHaveChip() && !cell.IsChip();
    // If the board ran out of frames, all cells in the rectangle are reported, filled or not.
    if ((isDry || !isAtRest) && rect.Contains(cell.BoardPos)) dry.push_back(cell.BoardPos);
  }
}

}  // namespace

std::vector<BoardPos> FindDryCells(const std::string& name, const std::string& text) {
  std::vector<BoardPos> dry;
  for (Stage stage : {Stage::AtStart, Stage::AreasOpen, Stage::BlockersGone}) {
    // The map is read anew for each stage, since the board takes it over together with the cells.
    std::optional<Map> map = ReadMap(name, text);
    if (!map) return dry;
    CellGrid cells = BuildCells(*map);
    for (Cell& cell : cells) Open(cell, stage);
    UserData player;
    player.CurrentLevelNumber = kAnyLevel;
    // The same seed for each board keeps the results repeatable.
    Random random(1);
    MatchBoard board(player, random);
    board.Init(std::move(*map), std::move(cells), LevelType::Normal);
    board.BoardState = GameBoardState::GBS_Normal;
    constexpr BoardPos kStep{7, 4};  // the parts overlap
    for (const Cell& cell : board.Cells()) {
      const auto [x, y] = cell.BoardPos;
      if (cell.WillHaveChip() && x % kStep.x == 0 && y % kStep.y == 0) {
        RefillAround(board, cell.BoardPos, dry);
      }
    }
  }
  std::ranges::sort(dry, {}, [](BoardPos at) { return std::pair(at.y, at.x); });
  // `unique` drops only adjacent duplicates, so the sort has to come first.
  dry.erase(std::unique(dry.begin(), dry.end()), dry.end());
  return dry;
}
