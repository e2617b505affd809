#pragma once

#include "board/cell.h"
#include "board/level/map.h"

// Builds the cells of a new level from its map's layers. Each layer sees what the earlier ones
// have set: a crate remembers the ground under it.
CellGrid BuildCells(const Map& map);
