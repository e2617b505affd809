#pragma once

#include <string>
#include <vector>

#include "areas.h"
#include "board/cell.h"

// Lessons belong to fixed places of some levels. Gives what the level lacks for them.
std::vector<std::string> CheckLessons(const LevelSource& level, const Areas& areas,
                                      CellGrid& cells);
