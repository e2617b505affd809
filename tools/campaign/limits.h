#pragma once

#include <vector>

// Both print a line for each level.

// Returns false if a level is won too rarely, its clock is too short, or the board has a fault.
bool CheckLimits(const std::vector<int>& levels);
// Writes suitable moves, clock and scores into the levels' sources.
bool SetLimits(const std::vector<int>& levels);
