#pragma once

#include "areas.h"
#include "tmx.h"

// Adds the paths that an arrow shows the player on the first levels: from the start to every
// obstacle and rune, with a point every few cells.
void AddWayPoints(const LevelSource& level, const Areas& areas, TmxMap& map);

// The cell of an obstacle that is tapped, and that has its way point.
BoardPos MiddleOf(const SourceBlock& obstacle);
