#pragma once

#include <string_view>
#include <vector>

#include "board/level/map.h"
#include "data/board_records.h"

// The paths that a level's author drew between its runes, obstacles and the places on the way.

using WayPoints = std::vector<WayPointData>;

// Reads the points, their positions and their links, which lead one way.
WayPoints ReadWayPoints(const Map& map);

// The shortest path, both ends included; empty when there is none.
WayPoints FindPath(const WayPoints& points, const WayPointData& from, const WayPointData& to);
