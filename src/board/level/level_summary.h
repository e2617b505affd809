#pragma once

#include "board/level/map.h"
#include "data/save_records.h"

// What a level holds, counted from its map without building a board.
MatchLevelInfo SummaryOf(const Map& map, int levelNumber);

LevelType LevelTypeOf(const Map& map);
