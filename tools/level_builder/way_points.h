#pragma once

#include "areas.h"
#include "tmx.h"

// Adds the paths that an arrow shows the player on the first levels: from the start to every
// obstacle and rune, with a point every few cells.
void AddWayPoints(const LevelSource& level, const Areas& areas, TmxMap& map);

// Where an obstacle is tapped and its point lies.
BoardPos MiddleOf(const SourceBlock& obstacle);
