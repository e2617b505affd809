#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "board/cell.h"

class MatchBoard;

// Where the first maps teach something, and what must be there. tools/levels checks the maps.
enum class LessonThing { Anything, Floor, Border, Crate, Chest, Obstacle, Rune };
struct LessonPlace {
  int level;
  std::string_view lesson;  // the tip about it, or the lesson that leaves it lit
  LessonThing thing;
  BoardPos from, to;  // both included
};
std::span<const LessonPlace> LessonPlaces();
const LessonPlace& PlaceOf(std::string_view lesson);  // the first of its places
CellList CellsOf(MatchBoard& board, std::string_view lesson);

// The chips that a level begins with, so that its first move is known
struct LessonChip {
  BoardPos at;
  int colour;
};
std::vector<LessonChip> ChipsOfLesson(int level);
