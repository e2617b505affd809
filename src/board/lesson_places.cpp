#include "board/lesson_places.h"

#include <algorithm>
#include <array>

#include "board/match_board.h"
#include "engine/basics/log.h"

namespace {

using enum LessonThing;

constexpr LessonPlace kPlaces[] = {
    // The first moves: the two chips that change places, and what they match
    {1, "Tutorial_65", Floor, {11, 9}, {12, 9}},
    {1, "Tutorial_65", Floor, {12, 8}, {12, 8}},
    {1, "Tutorial_65", Floor, {12, 10}, {12, 10}},
    {1, "Tutorial_2", Floor, {11, 9}, {11, 9}},
    {2, "Tutorial_69", Floor, {47, 13}, {47, 14}},
    {2, "Tutorial_69", Floor, {46, 13}, {46, 13}},
    {2, "Tutorial_69", Floor, {48, 13}, {48, 13}},
    {2, "Tutorial_40", Floor, {48, 13}, {48, 13}},

    // Crates, a bomb, and the chest that the key belongs to
    {2, "Tutorial_68", Crate, {48, 18}, {50, 18}},
    {2, "Tutorial_68", Crate, {48, 19}, {49, 19}},
    {2, "Tutorial_11", Floor, {41, 13}, {41, 13}},
    {2, "Tutorial_67", Chest, {40, 10}, {44, 12}},

    // Obstacles. From level 5 on, a lesson starts when the cell of its tip comes into play.
    {4, "Tutorial_66", Obstacle, {9, 9}, {14, 12}},
    {4, "Tutorial_66", Floor, {8, 9}, {8, 12}},
    {4, "Tutorial_66", Border, {15, 9}, {15, 9}},
    {4, "Tutorial_66", Floor, {15, 10}, {15, 12}},
    {5, "Tutorial_45", Obstacle, {25, 48}, {25, 48}},
    {5, "Tutorial_70", Obstacle, {25, 45}, {30, 48}},
    {5, "Tutorial_70", Anything, {31, 45}, {31, 48}},
    {5, "Tutorial_70", Anything, {25, 49}, {32, 49}},
    {5, "Tutorial_74", Obstacle, {38, 31}, {38, 31}},
    {5, "Tutorial_71", Obstacle, {36, 28}, {41, 31}},
    {5, "Tutorial_71", Anything, {35, 25}, {42, 27}},
    {5, "Tutorial_71", Anything, {35, 28}, {35, 31}},
    {5, "Tutorial_71", Anything, {42, 28}, {42, 31}},
    {6, "Tutorial_78", Obstacle, {53, 18}, {53, 18}},
    {6, "Tutorial_80", Obstacle, {51, 15}, {56, 18}},
    {6, "Tutorial_80", Anything, {51, 11}, {56, 14}},

    // Not taught, only reported to the statistics service
    {4, "tutorial_lvl4_top_left_rune_found", Rune, {4, 5}, {4, 5}},
    {4, "tutorial_lvl4_bottom_right_rune_found", Rune, {24, 5}, {24, 5}},

    // The jump: the first rune, and the field around it
    {19, "Tutorial_19level_1", Rune, {9, 24}, {9, 24}},
    {19, "Tutorial_19level_2", Anything, {2, 2}, {22, 25}},
};

constexpr std::array<std::string_view, 7> kLevel1{"41214", "12141", "24214", "13423",
                                                  "21241", "43124", "1241."};
constexpr std::array<std::string_view, 10> kLevel2{".312413", ".241342", ".424231", ".431342",
                                                   "3142124", "2323413", ".214342", "..42123",
                                                   "...1241", "....432"};
constexpr struct {
  int level;
  BoardPos corner;
  std::span<const std::string_view> rows;  // a dot keeps the map's own chip
} kChips[] = {{1, {10, 8}, kLevel1}, {2, {46, 8}, kLevel2}};

}  // namespace

std::span<const LessonPlace> LessonPlaces() {
  return kPlaces;
}

const LessonPlace& PlaceOf(std::string_view lesson) {
  const auto* found = std::ranges::find(kPlaces, lesson, &LessonPlace::lesson);
  if (found != std::end(kPlaces)) return *found;
  LogError("no map has a place for the lesson \"{}\"", lesson);
  return kPlaces[0];
}

CellList CellsOf(MatchBoard& board, std::string_view lesson) {
  CellList cells;
  for (const LessonPlace& place : kPlaces) {
    if (place.lesson != lesson) continue;
    for (BoardPos at = place.from; at.y <= place.to.y; ++at.y) {
      for (at.x = place.from.x; at.x <= place.to.x; ++at.x) {
        if (Cell* cell = board.GetCell(at)) cells.push_back(cell);
      }
    }
  }
  return cells;
}

std::vector<LessonChip> ChipsOfLesson(int level) {
  std::vector<LessonChip> chips;
  for (const auto& [itsLevel, corner, rows] : kChips) {
    if (itsLevel != level) continue;
    for (std::size_t y = 0; y < rows.size(); ++y) {
      for (std::size_t x = 0; x < rows[y].size(); ++x) {
        const BoardPos at = corner + BoardPos{static_cast<int>(x), static_cast<int>(y)};
        if (rows[y][x] != '.') chips.push_back({at, rows[y][x] - '0'});
      }
    }
  }
  return chips;
}
