/*
 * Compares a level with tables of the places, starts and obstacles that lessons refer to, and
 * collects a phrase for each thing that is missing. CheckPlaces looks at the cells built from the
 * map, CheckObstacles at the level's source, and CheckLessons adds rules for single levels that
 * draw on both and on the areas. Nothing stops at the first gap, so an empty list means that no
 * rule here was broken.
 */
#include "lessons.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <string_view>

#include "board/lesson_places.h"

namespace {

// Indexed by the value of the enum, so the names must stay in the order of LessonThing.
const char* NameOf(LessonThing thing) {
  constexpr const char* kNames[] = {"anything", "floor",       "a border", "a crate",
                                    "a chest",  "an obstacle", "a rune"};
  return kNames[static_cast<int>(thing)];
}

struct FixedStart {
  int level;
  BoardPos at;
};
constexpr FixedStart kFixedStarts[] = {{1, {12, 10}}, {2, {48, 13}}, {4, {9, 12}}};

// An obstacle that a level must have. Fields left at zero or empty are not compared, so the plain
// rockpile of level 8 may have any number and be opened in any way.
struct FixedObstacle {
  int level;
  std::string_view type;
  int id = 0;                    // 0: any
  std::string_view action = {};  // "": any
  std::string_view lesson = {};  // that starts there
};
constexpr FixedObstacle kFixedObstacles[] = {{4, "rockpile", 1, "item", "Tutorial_66"},
                                             {5, "woodbridge", 1, "resource", "Tutorial_45"},
                                             {5, "forest", 2, "item", "Tutorial_74"},
                                             {6, "watermill", 2, "minigame", "Tutorial_78"},
                                             {6, "river", 3},
                                             {8, "rockpile"},
                                             {8, "lians"},
                                             {9, "fortwall"},
                                             {10, "gate"},
                                             {10, "stonebridge"}};

// Where the grid gives no cell the answer is no, even for Anything, which thus asks just for a
// cell to be there.
bool Is(LessonThing thing, const Cell* cell) {
  using enum LessonThing;
  if (!cell) return false;
  switch (thing) {
    case Anything:
      return true;
    case Floor:
      return cell->Parts.Has(CellPart::BaseTile);
    case Border:
      return cell->IsBorder();
    case Crate:
      return cell->CellType == CellType::CT_Crate;
    case Chest:
      return cell->CellType == CellType::CT_TreasureChest;
    case Obstacle:
      return cell->CellType == CellType::CT_Obstacle;
    case Rune:
      return cell->CellType == CellType::CT_Rune;
  }
  return false;
}

void CheckPlaces(const LevelSource& level, CellGrid& cells, std::vector<std::string>& lacking) {
  const auto check = [&](LessonThing thing, BoardPos at) {
    if (Is(thing, cells.Get(at))) return;
    lacking.push_back(fmt::format("{} at {}", NameOf(thing), at.ToString()));
  };
  for (const LessonPlace& place : LessonPlaces()) {
    if (place.level != level.number) continue;
    // Both corners belong to the place: one from (3, 4) to (5, 4) has three cells, and each that
    // fails is reported separately.
    for (BoardPos at = place.from; at.y <= place.to.y; ++at.y) {
      for (at.x = place.from.x; at.x <= place.to.x; ++at.x) check(place.thing, at);
    }
  }
  for (const LessonChip& chip : ChipsOfLesson(level.number)) check(LessonThing::Floor, chip.at);
  for (const FixedStart& start : kFixedStarts) {
    // A start at a distance of exactly 2 still passes.
    if (start.level == level.number && start.at.DistanceTo(level.Start()) > 2) {
      lacking.push_back("a start near " + start.at.ToString());
    }
  }
}

void CheckObstacles(const LevelSource& level, std::vector<std::string>& lacking) {
  for (const FixedObstacle& fixed : kFixedObstacles) {
    const auto fits = [&](const SourceObstacle& obstacle) {
      const bool isFixed = !fixed.lesson.empty();
      // An entry with a lesson also ties the obstacle to a spot: the block on the first cell of
      // the lesson's place must carry the obstacle's number. One of the right type elsewhere
      // doesn't count.
      const SourceBlock* block = isFixed ? level.BlockAt(PlaceOf(fixed.lesson).from) : nullptr;
      if (isFixed && (!block || block->type - '0' != obstacle.id)) return false;
      return obstacle.type == fixed.type && (fixed.id == 0 || obstacle.id == fixed.id) &&
             (fixed.action.empty() || obstacle.action == fixed.action);
    };
    if (fixed.level != level.number || std::ranges::any_of(level.obstacles, fits)) continue;
    lacking.push_back(fmt::format("its {} {}", fixed.type, fixed.action));
  }
}

// The jump lesson waits until this field is cleared.
bool IsFirstFieldInReach(const LevelSource& level, const Areas& areas) {
  const LessonPlace& field = PlaceOf("Tutorial_19level_2");
  for (BoardPos at = field.from; at.y <= field.to.y; ++at.y) {
    for (at.x = field.from.x; at.x <= field.to.x; ++at.x) {
      // Closed cells are passed over. Cells on an island of area 0 have the number 0 as well, so
      // the area alone wouldn't tell them from ground that is open from the start.
      if (!level.At(at).IsClosed() && (areas.At(at) != 0 || areas.IsOnIsland(at))) return false;
    }
  }
  return true;
}

}  // namespace

std::vector<std::string> CheckLessons(const LevelSource& level, const Areas& areas,
                                      CellGrid& cells) {
  std::vector<std::string> lacking;
  CheckPlaces(level, cells, lacking);
  CheckObstacles(level, lacking);

  // The condition is worked out for every level and ignored unless the number fits, so it must
  // cope with any level. That is why firstChest is tested for null before its type is read.
  const auto need = [&](int number, bool isThere, const char* what) {
    if (level.number == number && !isThere) lacking.emplace_back(what);
  };
  const auto isInFirstArea = [&](SourceBlock::Kind kind) {
    // The upper left cell speaks for the whole block, because Areas::PlaceBlocks gives all cells
    // of a block the same area.
    return std::ranges::any_of(level.blocks, [&](const SourceBlock& block) {
      return block.kind == kind && areas.At(block.at) == 0;
    });
  };
  const auto runes = std::ranges::count_if(level.cells, &SourceCell::IsRune);
  // Summed over the lines, so that items of area 0 count together even when several lines name
  // them.
  std::size_t firstItems = 0;
  for (const SourceItems& items : level.items)
    firstItems += items.area == 0 ? items.items.size() : 0;
  // Blocks, a bonus goal or even one clearable tile would give the player something to do besides
  // the rune.
  need(1,
       runes == 1 && level.blocks.empty() && level.Property("BonusGoal").empty() &&
           std::ranges::none_of(cells, &Cell::HasClearableTile),
       "one rune and no other goal");
  constexpr int kEndlessMoves = 500;  // these levels show no counter
  for (int number : {1, 2}) {
    // A limit of 499 fails, and so does a text that doesn't begin with a number, which atoi reads
    // as 0.
    need(number, std::atoi(level.Property("moveslimit").c_str()) >= kEndlessMoves,
         "more moves than anybody uses");
  }
  const SourceBlock* firstChest = level.BlockAt(PlaceOf("Tutorial_67").from);
  need(2, firstChest && firstChest->type == 'k', "a chest with a lock");
  need(3, runes >= 2, "two runes");
  need(4, firstItems == 1 && !isInFirstArea(SourceBlock::Chest),
       "the pickaxe as the only find of area 0");
  need(5, isInFirstArea(SourceBlock::Vein), "a vein in area 0");
  need(5,
       std::ranges::any_of(cells,
                           [](const Cell& cell) {
                             return cell.TileType == TileType::TT_LevelTile && cell.AreaIndex == 0;
                           }),
       "a level tile in area 0");
  need(19, IsFirstFieldInReach(level, areas), "a first field that is open from the start");
  return lacking;
}
