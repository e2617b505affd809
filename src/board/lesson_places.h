#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "board/cell.h"

class MatchBoard;

// Where the first maps teach something, and what has to lie there. The maps are checked against it.
enum class LessonThing { Anything, Floor, Border, Crate, Chest, Obstacle, Rune };
struct LessonPlace {
  int level;
  std::string_view lesson;  // the tip that speaks of it, or whose darkness leaves it lit
  LessonThing thing;
  BoardPos from, to;  // both included
};
std::span<const LessonPlace> LessonPlaces();
const LessonPlace& PlaceOf(std::string_view lesson);  // its first
CellList CellsOf(MatchBoard& board, std::string_view lesson);

// The chips that a level begins with, so that its first move is known
struct LessonChip {
  BoardPos at;
  int colour;
};
std::vector<LessonChip> ChipsOfLesson(int level);
