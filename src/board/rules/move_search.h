#pragma once

#include "board/cell.h"

// Looks for swaps that would make a run inside the rectangle. Each gives two cells: the chip and
// where it goes, in either order.
CellList FindMoves(CellGrid& cells, const BoardRect& rect);
