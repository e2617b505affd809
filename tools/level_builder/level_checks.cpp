#include "level_checks.h"

#include <fmt/format.h>

#include <algorithm>
#include <optional>
#include <pugixml.hpp>
#include <set>

#include "areas.h"
#include "board/level/cell_builder.h"
#include "board/level/map_reader.h"
#include "refill.h"

namespace {

// Places that the first levels' tutorials point at
struct FixedPlace {
  enum Kind { Floor, Edge, Crate, Chest, Obstacle } kind;
  int level;
  int left, top, right, bottom;
};
constexpr const char* kKindNames[] = {"floor", "a border", "a crate", "a chest", "an obstacle"};
constexpr FixedPlace kFixedPlaces[] = {
    {FixedPlace::Floor, 1, 10, 8, 14, 13},     {FixedPlace::Floor, 1, 10, 14, 13, 15},
    {FixedPlace::Floor, 1, 14, 15, 14, 15},    {FixedPlace::Floor, 2, 47, 8, 52, 14},
    {FixedPlace::Floor, 2, 46, 12, 46, 13},    {FixedPlace::Floor, 2, 48, 15, 52, 15},
    {FixedPlace::Floor, 2, 49, 16, 52, 16},    {FixedPlace::Floor, 2, 50, 17, 52, 17},
    {FixedPlace::Floor, 2, 45, 13, 45, 13},    {FixedPlace::Floor, 2, 44, 14, 46, 14},
    {FixedPlace::Floor, 2, 45, 15, 47, 15},    {FixedPlace::Floor, 2, 46, 16, 48, 16},
    {FixedPlace::Floor, 2, 47, 17, 49, 17},    {FixedPlace::Floor, 2, 48, 18, 50, 18},
    {FixedPlace::Floor, 2, 49, 19, 50, 19},    {FixedPlace::Crate, 2, 48, 18, 48, 18},
    {FixedPlace::Chest, 2, 14, 10, 18, 12},    {FixedPlace::Floor, 2, 15, 13, 15, 13},
    {FixedPlace::Edge, 4, 15, 9, 15, 9},       {FixedPlace::Obstacle, 4, 9, 9, 14, 12},
    {FixedPlace::Floor, 4, 8, 9, 8, 12},       {FixedPlace::Floor, 4, 15, 10, 15, 12},
    {FixedPlace::Obstacle, 5, 25, 45, 30, 48}, {FixedPlace::Obstacle, 5, 36, 28, 41, 31},
    {FixedPlace::Obstacle, 6, 51, 15, 56, 18},
};
struct FixedStart {
  int level;
  BoardPos at;
};
constexpr FixedStart kFixedStarts[] = {{1, {12, 10}}, {2, {48, 13}}};

class Checker {
 public:
  Checker(const LevelSource& level, const ObstacleTools& tools)
      : _level(level), _tools(tools), _areas(level) {}

  std::vector<std::string> Check(const std::string& text) {
    const std::optional<Map> map = ReadMap(_level.name, text);
    if (!map) return {_level.name + ": the game can't read the map"};
    _cells = BuildCells(*map);
    CheckFixedPlaces();
    CheckRunes();
    CheckObstacles();
    CheckRoomForItems();
    CheckRefill(text);
    return std::move(_problems);
  }

 private:
  template <class... Args>
  void Problem(fmt::format_string<Args...> reason, Args&&... args) {
    _problems.push_back(_level.name + ": " + fmt::format(reason, std::forward<Args>(args)...));
  }

  bool Is(FixedPlace::Kind kind, BoardPos at) {
    const Cell* cell = _cells.Get(at);
    if (!cell) return false;
    switch (kind) {
      case FixedPlace::Floor:
        return cell->Parts.Has(CellPart::BaseTile);
      case FixedPlace::Edge:
        return cell->IsBorder();
      case FixedPlace::Crate:
        return cell->CellType == CellType::CT_Crate;
      case FixedPlace::Chest:
        return cell->CellType == CellType::CT_TreasureChest;
      case FixedPlace::Obstacle:
        return cell->CellType == CellType::CT_Obstacle;
    }
    return false;
  }

  void CheckFixedPlaces() {
    for (const FixedPlace& place : kFixedPlaces) {
      if (place.level != _level.number) continue;
      for (BoardPos at{0, place.top}; at.y <= place.bottom; ++at.y) {
        for (at.x = place.left; at.x <= place.right; ++at.x) {
          if (!Is(place.kind, at)) {
            Problem("cell {}: a tutorial needs {} here", at.ToString(), kKindNames[place.kind]);
          }
        }
      }
    }
    for (const FixedStart& start : kFixedStarts) {
      if (start.level == _level.number && start.at.DistanceTo(_level.Start()) > 2) {
        Problem("the tutorial needs a start near {}", start.at.ToString());
      }
    }
  }

  void CheckRunes() {
    constexpr int kLastLevelThatARuneEnds = 3, kMostRunes = 10;
    int runes = 0;
    for (Cell& cell : _cells) {
      if (cell.CellType != CellType::CT_Rune) continue;
      ++runes;
      for (int i = 0; i < 9; ++i) {
        const BoardPos at = cell.BoardPos + BoardPos{i % 3 - 1, i / 3 - 1};
        const Cell* around = _cells.Get(at);
        if (i != 4 && (!around || !around->Enabled)) {
          Problem("cell {}: the rock around the rune {} needs ground to play on", at.ToString(),
                  cell.BoardPos.ToString());
        }
      }
    }
    if (runes > kMostRunes) Problem("{} runes are too many", runes);
    if (runes == 0 && _level.number <= kLastLevelThatARuneEnds)
      Problem("only a rune ends this level");
    if (runes != 1 && _level.number == 1) Problem("the first level needs one rune, not {}", runes);
  }

  // ---- The way through the level: what opens an obstacle must lie in front of it.

  bool IsHiddenInFront(const std::string& tool) const {
    return std::ranges::any_of(_level.items, [&](const SourceItems& items) {
      return _open.contains(items.area) && std::ranges::count(items.items, tool) > 0;
    });
  }

  int ResourcesInFront(char vein) const {
    const auto inFront = std::ranges::count_if(_level.blocks, [&](const SourceBlock& block) {
      return block.kind == SourceBlock::Vein && block.type == vein &&
             _open.contains(_areas.At(block.at));
    });
    return static_cast<int>(inFront) * MatchConsts::ResourceVeinCapacity;
  }

  // The highest price that the game asks for
  int PriceOf(const std::string& type, char& vein) const {
    vein = type == "stonebridge" ? 's' : type == "river" ? 'g' : 'w';
    if (vein == 'w') return _level.number == 5 ? 5 : _level.number + 79;
    return _level.number + 99;
  }

  // What the player lacks to open it; "" when nothing
  std::string MissingFor(const SourceObstacle& obstacle) const {
    const std::string& action = obstacle.action;
    if (action == "minigame") return "";
    if (action == "item" || action.starts_with("item+")) {
      const auto tool = _tools.find(obstacle.type);
      if (tool == _tools.end()) return "a tool";
      if (!IsHiddenInFront(tool->second)) return tool->second;
    }
    if (action.ends_with("resource") || action.ends_with("resources")) {
      char vein = ' ';
      const int price = PriceOf(obstacle.type, vein);
      if (ResourcesInFront(vein) < price) return fmt::format("{} units of '{}'", price, vein);
    } else if (action != "item") {
      return fmt::format("an action that is known, not \"{}\"", action);
    }
    return "";
  }

  void CheckObstacles() {
    for (bool hasOpened = true; hasOpened;) {
      hasOpened = false;
      for (const SourceObstacle& obstacle : _level.obstacles) {
        if (_open.contains(obstacle.id) || !_open.contains(_areas.Before(obstacle.id))) continue;
        if (!MissingFor(obstacle).empty()) continue;
        _open.insert(obstacle.id);
        hasOpened = true;
      }
    }
    for (const SourceObstacle& obstacle : _level.obstacles) {
      if (_open.contains(obstacle.id)) continue;
      Problem("obstacle {} ({}) can't be opened: no {} lies in front of it", obstacle.id,
              obstacle.type, MissingFor(obstacle));
    }
  }

  // Items of one area never lie beside each other.
  void CheckRoomForItems() {
    for (const SourceItems& items : _level.items) {
      std::vector<BoardPos> used;
      for (const Cell& cell : _cells) {
        const bool isCrate = cell.CellType == CellType::CT_Crate;
        const bool fits = items.isInCrates ? isCrate : cell.CanContainItem() && !isCrate;
        const bool isFree = std::ranges::none_of(used, [&](BoardPos other) {
          return std::max(std::abs(other.x - cell.BoardPos.x),
                          std::abs(other.y - cell.BoardPos.y)) < 3;
        });
        if (fits && isFree && cell.AreaIndex == items.area) used.push_back(cell.BoardPos);
      }
      if (used.size() < items.items.size()) {
        Problem("area {} has room for {} of its {} items", items.area, used.size(),
                items.items.size());
      }
    }
  }

  void CheckRefill(const std::string& text) {
    const std::vector<BoardPos> dry = FindDryCells(_level.name, text);
    if (dry.empty()) return;
    std::string places;
    for (BoardPos at : dry) {
      if (places.size() < 60) places += " " + at.ToString();
    }
    Problem("no new chips come to {} cells, such as{}", dry.size(), places);
  }

  const LevelSource& _level;
  const ObstacleTools& _tools;
  const Areas _areas;
  CellGrid _cells;
  std::set<int> _open{0, kHiddenArea};
  std::vector<std::string> _problems;
};

}  // namespace

ObstacleTools ReadObstacleTools(const std::string& file) {
  pugi::xml_document document;
  document.load_file(file.c_str());
  ObstacleTools tools;
  for (pugi::xml_node obstacle : document.document_element().children("Obstacle")) {
    tools[obstacle.attribute("type").value()] = obstacle.attribute("itemName").value();
  }
  return tools;
}

std::vector<std::string> CheckLevel(const LevelSource& level, const std::string& text,
                                    const ObstacleTools& tools) {
  return Checker(level, tools).Check(text);
}
