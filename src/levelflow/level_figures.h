#pragma once

#include <array>
#include <optional>
#include <string>

#include "board/level_board.h"
#include "data/game_enums.h"

class CountingLabel;

// Values of a level and their texts, for the windows before and after it.

std::string LevelCaption(int level);  // "Level 7"
std::string DoneOf(int done, int total);
std::string PointsText(int points);

// Gold, wood and stone that the level has brought in, by ResourceType.
using Takings = std::array<int, 3>;
struct Bonus {
  ResourceType kind;
  int amount;
};
Takings LevelTakings(std::optional<Bonus> without = {});

// Counts up from 0 within a second, with a sound.
void CountUp(CountingLabel& label, int amount);
