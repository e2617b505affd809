#include "board/rules/gravity.h"

#include <algorithm>

#include "board/match_board.h"
#include "board/steps/chip_steps.h"

namespace {

constexpr int kColumnsWithoutSliding = 2;  // at the left side of the map

bool CanFall(const Cell* cell) {
  return cell && !cell->Locked && cell->Enabled && cell->IsChip() && !cell->IsHeld();
}

bool CanFallIn(const Cell* cell) {
  return cell && !cell->IsChip() && cell->Enabled && !cell->Locked &&
         cell->CellType != CellType::CT_Rune;
}

bool IsOpenAndEmpty(const Cell* cell) {
  return cell && !cell->IsChip() && cell->WillHaveChip();
}

bool Blocks(const Cell& cell) {
  return cell.IsHeld() || cell.IsBlocker();
}

// Whether a chip can still come straight down into the cell.
bool CouldFallFromTop(MatchBoard& board, const Cell& cell) {
  const Cell* above = board.GetCell(cell.BoardPos - BoardPos{0, 1});
  if (!above || Blocks(*above)) return false;
  if (above->IsChip()) return true;
  if (!above->WillHaveChip()) return false;
  const Cell* end = above;
  while (end && end->WillHaveChip()) end = board.GetCell(end->BoardPos - BoardPos{0, 1});
  return !end || !Blocks(*end);
}

Cell& LandingCell(MatchBoard& board, Cell& first) {
  Cell* landing = &first;
  while (Cell* next = board.GetCell(landing->BoardPos + BoardPos{0, 1})) {
    if (!next->Enabled || next->Locked || next->IsChip() || next->IsChain() || next->IsBlocker()) {
      break;
    }
    if (!board.IsCellInActiveRect(*next)) break;
    landing = next;
  }
  return *landing;
}

// The way of a sliding chip: down and to one side, step by step, until it can fall straight.
CellList SlidePath(MatchBoard& board, const Cell& chip, int side) {
  CellList path;
  const int longest = chip.BoardPos.x - 1;  // never into the first column
  for (int step = 0; step < longest; ++step) {
    const BoardPos beside = chip.BoardPos + BoardPos{side * (step + 1), step};
    Cell* target = board.GetCell(beside + BoardPos{0, 1});
    if (!CanFallIn(target) || !board.IsCellInActiveRect(*target)) break;
    const Cell* above = board.GetCell(beside);
    const Cell* beyond = board.GetCell(beside + BoardPos{side, 0});
    const bool isOutOfReach = above && (Blocks(*above) || !CouldFallFromTop(board, *target));
    const bool isAllEmpty =
        IsOpenAndEmpty(target) && IsOpenAndEmpty(above) && IsOpenAndEmpty(beyond);
    if (!isOutOfReach && !isAllEmpty) break;
    path.push_back(target);
    if (CanFallIn(board.GetCell(target->BoardPos + BoardPos{0, 1}))) break;
  }
  return path;
}

void Slide(MatchBoard& board, Cell& chip, const CellList& path) {
  board.AddParalelAction(std::make_shared<FallCellAction>(board, chip, *path.back()));
  // The chip passes the cells before the last one. Each is locked until the chip has passed.
  const float stepTime = MatchConsts::FallTime / static_cast<float>(path.size());
  for (std::size_t i = 0; i + 1 < path.size(); ++i) {
    Cell* passed = path[i];
    passed->Locked = true;
    board.AddParalelAction(std::make_shared<ExecuteAction>([passed] { passed->Locked = false; },
                                                           stepTime * static_cast<float>(i + 1)));
  }
}

bool SlideFrom(MatchBoard& board, int firstColumn, int lastColumn) {
  const BoardRect rect = board.ActiveRect;
  bool slid = false;
  for (int y = static_cast<int>(rect.bottom); y >= rect.FirstRow() - 1; --y) {
    for (int x = std::max(firstColumn, kColumnsWithoutSliding); x <= lastColumn; ++x) {
      Cell* chip = board.GetCell(x, y);
      if (!CanFall(chip)) continue;
      CellList path = SlidePath(board, *chip, -1);
      if (path.empty()) path = SlidePath(board, *chip, 1);
      if (path.empty()) continue;
      Slide(board, *chip, path);
      slid = true;
    }
  }
  if (slid) board.SetBoardValue(BoardValueType::BVT_ChipFall);
  return slid;
}

bool HoldsOrGetsChip(const Cell* cell) {
  return cell && ((cell->IsChip() && !cell->IsHeld()) || cell->WillHaveChip());
}

bool FeedsChips(MatchBoard& board, const Cell* cell) {
  if (!cell || cell->Enabled) return false;
  const auto [x, y] = cell->BoardPos;
  if (HoldsOrGetsChip(board.GetCell(x - 1, y)) || HoldsOrGetsChip(board.GetCell(x + 1, y))) {
    return false;
  }
  return cell->CellType == CellType::CT_ResourceVein ||
         cell->CellType == CellType::CT_TreasureChest ||
         cell->CellType == CellType::CT_Embelishment || cell->IsBorder() || cell->IsBlocker() ||
         cell->IsCellGeometry();
}

void FeedColumn(MatchBoard& board, const Cell& source, int lastRow) {
  CellList empty;
  for (BoardPos at = source.BoardPos + BoardPos{0, 1}; at.y <= lastRow; ++at.y) {
    Cell* cell = board.GetCell(at);
    if (!CanFallIn(cell)) break;
    empty.push_back(cell);
  }
  const float height = MatchConsts::NewCellOffset * static_cast<float>(empty.size());
  for (Cell* cell : empty) {
    board.AddParalelAction(
        std::make_shared<NewCellAction>(board, board.MatchCore.GetFreqChipId(), *cell, height));
  }
}

void FeedColumns(MatchBoard& board, int lastColumn, int lastRow) {
  for (int x = board.ActiveRect.FirstColumn(); x <= lastColumn; ++x) {
    for (int y = board.ActiveRect.FirstRow() - 2; y < lastRow; ++y) {
      const Cell* source = board.GetCell(x, y);
      if (FeedsChips(board, source)) FeedColumn(board, *source, lastRow);
    }
  }
}

}  // namespace

bool HasRoomForChips(MatchBoard& board) {
  const BoardRect rect = board.ActiveRect;
  for (int y = rect.FirstRow(); y <= static_cast<int>(rect.bottom); ++y) {
    for (int x = rect.FirstColumn(); x <= static_cast<int>(rect.right); ++x) {
      if (CanFallIn(board.GetCell(x, y))) return true;
    }
  }
  return false;
}

bool CheckFallStraightDown(MatchBoard& board) {
  const BoardRect rect = board.ActiveRect;
  bool fell = false;
  for (int y = static_cast<int>(rect.bottom); y >= std::max(rect.FirstRow() - 2, 0); --y) {
    for (int x = rect.FirstColumn(); x <= static_cast<int>(rect.right); ++x) {
      Cell* chip = board.GetCell(x, y);
      if (!CanFall(chip)) continue;
      Cell* below = board.GetCell(x, y + 1);
      if (!CanFallIn(below) || !board.IsCellInActiveRect(*below)) continue;
      board.AddParalelAction(
          std::make_shared<FallCellAction>(board, *chip, LandingCell(board, *below)));
      fell = true;
    }
  }
  if (fell) board.SetBoardValue(BoardValueType::BVT_ChipFall);
  return fell;
}

bool CheckFallDiagonal(MatchBoard& board) {
  const BoardRect rect = board.ActiveRect;
  return SlideFrom(board, rect.FirstColumn(), static_cast<int>(rect.right));
}

void CheckNewChip(MatchBoard& board) {
  const BoardRect rect = board.ActiveRect;
  FeedColumns(board, static_cast<int>(rect.right) - 1, static_cast<int>(rect.bottom) - 1);
}

void FillSides(MatchBoard& board) {
  const BoardRect rect = board.ActiveRect;
  const int left = rect.FirstColumn() - 1, right = static_cast<int>(rect.right) + 1;
  FeedColumns(board, right - 1, static_cast<int>(rect.bottom));
  if (board.FallCount > 0) return;
  SlideFrom(board, left, left);
  SlideFrom(board, right, right);
}

void FillEmptyCellsOutsideActiveRect(MatchBoard& board) {
  for (Cell& cell : board.Cells()) {
    if (!CanFallIn(&cell) || board.IsCellInActiveRect(cell)) continue;
    board.SetChip(cell, board.MatchCore.GetExcistingNextChipId(cell.BoardPos));
  }
}
