#pragma once

#include <vector>

// Plays for each level's bonus goal and prints how often it is reached together with all runes.
// False when that is too much to ask for.
bool CheckBonusGoals(const std::vector<int>& levels);
