#pragma once

#include <string>
#include <vector>

#include "areas.h"
#include "board/cell.h"

// Lessons point at fixed places of some levels. Returns what the level lacks for them.
std::vector<std::string> CheckLessons(const LevelSource& level, const Areas& areas,
                                      CellGrid& cells);
