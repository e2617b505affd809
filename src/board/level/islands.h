#pragma once

#include "board/cell.h"

// Whether the open land nearest to a place is cut off from the start, even with every obstacle
// open.
bool IsOnIsland(CellGrid& cells, BoardPos start, BoardPos at);
