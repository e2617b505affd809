#pragma once

#include "level_source.h"
#include "tmx.h"

// Throws a LevelError when a part of the level can't be reached.
TmxMap MakeMap(const LevelSource& level);
