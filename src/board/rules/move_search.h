#pragma once

#include "board/cell.h"

// Finds swaps that would make a run inside the rectangle. Returns two cells for each: the chip
// and where it goes, in either order.
CellList FindMoves(CellGrid& cells, const BoardRect& rect);
