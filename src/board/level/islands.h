#pragma once

#include <vector>

#include "board/cell.h"

// Whether the open land nearest to a place is cut off from the start, even with every obstacle
// open.
bool IsOnIsland(CellGrid& cells, BoardPos start, BoardPos at);

using Island = std::vector<BoardPos>;
std::vector<Island> IslandsOf(CellGrid& cells, BoardPos start);
