#include "lessons.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <optional>
#include <string_view>

namespace {

enum Thing { Floor, Edge, Crate, Chest, Obstacle, Rune };
constexpr const char* kThingNames[] = {"floor",   "a border",    "a crate",
                                       "a chest", "an obstacle", "a rune"};

struct FixedPlace {
  Thing thing;
  int level;
  int left, top, right, bottom;
};
constexpr FixedPlace kFixedPlaces[] = {
    {Floor, 1, 10, 8, 14, 13},     {Floor, 1, 10, 14, 13, 14},    {Floor, 2, 47, 8, 52, 14},
    {Floor, 2, 46, 12, 46, 13},    {Floor, 2, 48, 15, 52, 15},    {Floor, 2, 49, 16, 52, 16},
    {Floor, 2, 50, 17, 52, 17},    {Floor, 2, 45, 13, 45, 13},    {Floor, 2, 44, 14, 46, 14},
    {Floor, 2, 45, 15, 47, 15},    {Floor, 2, 46, 16, 48, 16},    {Floor, 2, 47, 17, 49, 17},
    {Floor, 2, 48, 18, 50, 18},    {Floor, 2, 49, 19, 50, 19},    {Crate, 2, 48, 18, 48, 18},
    {Chest, 2, 14, 10, 18, 12},    {Floor, 2, 15, 13, 15, 13},    {Edge, 4, 15, 9, 15, 9},
    {Obstacle, 4, 9, 9, 14, 12},   {Floor, 4, 8, 9, 8, 12},       {Floor, 4, 15, 10, 15, 12},
    {Obstacle, 5, 25, 45, 30, 48}, {Obstacle, 5, 36, 28, 41, 31}, {Obstacle, 6, 51, 15, 56, 18},
    {Rune, 4, 4, 5, 4, 5},         {Rune, 4, 24, 5, 24, 5},       {Rune, 19, 9, 24, 9, 24},
};
struct FixedStart {
  int level;
  BoardPos at;
};
constexpr FixedStart kFixedStarts[] = {{1, {12, 10}}, {2, {48, 13}}, {4, {9, 12}}};

struct FixedObstacle {
  int level;
  std::string_view type;
  int id = 0;                    // 0: any
  std::string_view action = {};  // "": any
  std::optional<BoardPos> at = {};
};
constexpr FixedObstacle kFixedObstacles[] = {{4, "rockpile", 1, "item", {{9, 9}}},
                                             {5, "woodbridge", 1, "resource", {{25, 48}}},
                                             {5, "forest", 2, "item", {{38, 31}}},
                                             {6, "watermill", 2, "minigame", {{53, 18}}},
                                             {6, "river", 3},
                                             {8, "rockpile"},
                                             {8, "lians"},
                                             {9, "fortwall"},
                                             {10, "gate"},
                                             {10, "stonebridge"}};

bool Is(Thing thing, const Cell* cell) {
  if (!cell) return false;
  switch (thing) {
    case Floor:
      return cell->Parts.Has(CellPart::BaseTile);
    case Edge:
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
  for (const FixedPlace& place : kFixedPlaces) {
    if (place.level != level.number) continue;
    for (BoardPos at{0, place.top}; at.y <= place.bottom; ++at.y) {
      for (at.x = place.left; at.x <= place.right; ++at.x) {
        if (Is(place.thing, cells.Get(at))) continue;
        lacking.push_back(fmt::format("{} at {}", kThingNames[place.thing], at.ToString()));
      }
    }
  }
  for (const FixedStart& start : kFixedStarts) {
    if (start.level == level.number && start.at.DistanceTo(level.Start()) > 2) {
      lacking.push_back("a start near " + start.at.ToString());
    }
  }
}

void CheckObstacles(const LevelSource& level, std::vector<std::string>& lacking) {
  for (const FixedObstacle& fixed : kFixedObstacles) {
    const auto fits = [&](const SourceObstacle& obstacle) {
      const SourceBlock* block = fixed.at ? level.BlockAt(*fixed.at) : nullptr;
      if (fixed.at && (!block || block->type - '0' != obstacle.id)) return false;
      return obstacle.type == fixed.type && (fixed.id == 0 || obstacle.id == fixed.id) &&
             (fixed.action.empty() || obstacle.action == fixed.action);
    };
    if (fixed.level != level.number || std::ranges::any_of(level.obstacles, fits)) continue;
    lacking.push_back(fmt::format("its {} {}", fixed.type, fixed.action));
  }
}

// The lesson on the jump waits until it is cleared.
bool IsFirstFieldInReach(const LevelSource& level, const Areas& areas) {
  constexpr BoardPos kFrom{2, 2}, kTo{22, 25};
  for (BoardPos at = kFrom; at.y <= kTo.y; ++at.y) {
    for (at.x = kFrom.x; at.x <= kTo.x; ++at.x) {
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

  const auto need = [&](int number, bool isThere, const char* what) {
    if (level.number == number && !isThere) lacking.emplace_back(what);
  };
  const auto isInFirstArea = [&](SourceBlock::Kind kind) {
    return std::ranges::any_of(level.blocks, [&](const SourceBlock& block) {
      return block.kind == kind && areas.At(block.at) == 0;
    });
  };
  const auto runes = std::ranges::count_if(level.cells, &SourceCell::IsRune);
  std::size_t firstItems = 0;
  for (const SourceItems& items : level.items)
    firstItems += items.area == 0 ? items.items.size() : 0;
  need(1,
       runes == 1 && level.blocks.empty() && level.Property("BonusGoal").empty() &&
           std::ranges::none_of(cells, &Cell::HasClearableTile),
       "one rune and no other goal");
  constexpr int kEndlessMoves = 500;  // they show no counter
  for (int number : {1, 2}) {
    need(number, std::atoi(level.Property("moveslimit").c_str()) >= kEndlessMoves,
         "more moves than anybody uses");
  }
  const SourceBlock* firstChest = level.BlockAt({16, 11});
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
