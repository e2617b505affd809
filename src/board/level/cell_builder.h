#pragma once

#include "board/cell.h"
#include "board/level/map.h"

// Makes the cells of a new level out of its map's layers. Each layer sees what the earlier ones
// have set: a crate remembers the ground that it stands on.
CellGrid BuildCells(const Map& map);
