#pragma once

#include <vector>

// Both print a line for each level.

// False when a level is won too seldom, its clock is too short, or the board has a fault.
bool CheckLimits(const std::vector<int>& levels);
// Writes moves, clock and scores that fit the play into the levels' sources.
bool SetLimits(const std::vector<int>& levels);
