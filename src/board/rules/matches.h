#pragma once

#include <vector>

#include "board/cell.h"

// Which chips match, and what that is worth.

// A chip that a match or a blast can take: one that is not busy. Ice and chains don't protect it.
inline bool CanGet(const Cell* cell) {
  return cell && cell->Enabled && cell->IsChip() && !cell->Locked;
}

bool AddUniqueCell(CellList& cells, Cell& cell);  // false when it is in the list already

// The cells of all rows and columns of three or more equal colours inside the rectangle, each once.
CellList FindRuns(CellGrid& cells, const BoardRect& rect);

// Splits cells that are taken together into straight runs, and crossings of a column and a row,
// which count as one. Leaves out chips that a blast has claimed.
std::vector<CellList> GroupRuns(const CellList& taken);

int PointsForMatch(const CellList& run);
