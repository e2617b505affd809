#pragma once

#include <vector>

// Plays for each level's bonus goal and prints how often it is reached together with all runes.
// Returns false if any is reached too rarely.
bool CheckBonusGoals(const std::vector<int>& levels);
