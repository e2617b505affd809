/*
 * Looks for whatever would spoil a level in play and returns one sentence for each problem.
 * Checker works with two forms of the level: the source with its areas, and the cells that the
 * game's own reader and builder make from the map text. The obstacle check goes through the level
 * in the abstract, widening a set of open areas and filling a bag with the items found there until
 * nothing more opens. Problems are gathered, but land that can't be reached throws from the areas
 * before the first check.
 */
#include "level_checks.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <map>
#include <optional>
#include <pugixml.hpp>
#include <set>

#include "areas.h"
#include "board/level/cell_builder.h"
#include "board/level/map_reader.h"
#include "data/game_data.h"
#include "features/bonus_goal_strategy.h"
#include "features/item_kinds.h"
#include "lessons.h"
#include "obstacle_kinds.h"
#include "refill.h"

namespace {

constexpr std::string_view kKey = "treasure_chest_key";

// Good for one call of Check, which moves the problems out and leaves the open areas and the bag
// as the walk through the level left them.
class Checker {
 public:
  Checker(const LevelSource& level, const ObstacleTools& tools)
      : _level(level), _tools(tools), _areas(level) {}

  std::vector<std::string> Check(const std::string& text) {
    const std::optional<Map> map = ReadMap(_level.name, text);
    // The later checks need cells, and there are none without a map, so this is then the one
    // problem reported.
    if (!map) return {_level.name + ": the game can't read the map"};
    _cells = BuildCells(*map);
    for (const std::string& lacking : CheckLessons(_level, _areas, _cells)) {
      Problem("a lesson needs {}", lacking);
    }
    CheckProperties();
    // The clock comes from the map, as the game reads it, and not from the source; if it yields no
    // time, 0 seconds are compared.
    CheckClock(map->SecondsToPlay().value_or(0));
    CheckBonusGoal();
    CheckRunes();
    CheckObstacles();
    CheckNamedItems();
    CheckRoomForItems();
    CheckBareFloor();
    CheckRefill(text);
    return std::move(_problems);
  }

 private:
  template <class... Args>
  void Problem(fmt::format_string<Args...> reason, Args&&... args) {
    _problems.push_back(_level.name + ": " + fmt::format(reason, std::forward<Args>(args)...));
  }

  void CheckProperties() {
    constexpr std::string_view kKnown[] = {"StartingPoint", "Timer",      "moveslimit",
                                           "scores",        "Difficulty", "BonusGoal"};
    for (const auto& [name, value] : _level.properties) {
      if (std::ranges::count(kKnown, name) == 0)
        Problem("the game plays no level with \"{}\"", name);
    }
    CheckHiddenArea();
  }

  void CheckHiddenArea() {
    constexpr BoardPos kView{11, 8};  // cells that the squarest screen shows on each side
    const auto hidden = std::ranges::count_if(_level.cells, &SourceCell::IsHidden);
    // A level without any hidden cell passes, and so does one with 11 or more.
    if (hidden > 0 && hidden <= 10) Problem("a hidden area of {} cells is never found", hidden);
    // Both distances must be within the view: a hidden cell 11 columns and 8 rows from the start
    // is in sight, one 12 columns away is not.
    const bool isInSight = std::ranges::any_of(_cells, [&](const Cell& cell) {
      const BoardPos away = cell.BoardPos - _level.Start();
      return _level.At(cell.BoardPos).IsHidden() && std::abs(away.x) <= kView.x &&
             std::abs(away.y) <= kView.y;
    });
    if (isInSight) Problem("the hidden area is in sight from the start");
  }

  // The player chooses between moves and clock from the third level on.
  void CheckClock(int seconds) {
    constexpr int kFirstLevelWithClock = 3, kSecondsPerMove = 4;
    // A limit of 25 moves needs 100 s. The rate is the one by which tools/campaign/limits.cpp sets
    // the clock, so the two must change together. Without a readable limit 1 s is still needed, so
    // that a missing clock is noticed.
    const int needed =
        std::max(1, kSecondsPerMove * std::atoi(_level.Property("moveslimit").c_str()));
    if (_level.number >= kFirstLevelWithClock && seconds < needed) {
      Problem("its Timer gives {} s where it needs {}; hours don't count", seconds, needed);
    }
  }

  // Depending on its name, a goal is tested against the ground letters of the source, the level's
  // number or the goal's own value. A single cell with a fitting letter is enough. A name that
  // isn't listed passes as long as parsing gave it a goal other than Empty.
  bool CanBeReached(const BonusGoal& goal) const {
    constexpr int kSequences = 5, kFirstLevelWithHiddenItems = 5;
    const auto has = [&](std::string_view grounds) {
      return std::ranges::any_of(_level.cells, [&](SourceCell cell) {
        return grounds.find(cell.ground) != std::string_view::npos;
      });
    };
    if (goal.name == "cleardirt") return has("dD");
    if (goal.name == "cleargrass") return has("gG");
    if (goal.name == "clearsand") return has("sS");
    if (goal.name == "findhiddenarea") return has("?DGS");
    if (goal.name == "findallhiddenitems") return _level.number >= kFirstLevelWithHiddenItems;
    if (goal.name == "sequences") return goal.value >= 1 && goal.value <= kSequences;
    if (goal.name == "jump" || goal.name == "resources") return goal.value >= 1;
    return goal.goal != BonusGoalNames::Empty;
  }

  void CheckBonusGoal() {
    constexpr int kFirstLevelWithGoal = 4;
    const std::string text = _level.Property("BonusGoal");
    // Levels 1 to 3 aren't asked for a goal, and CheckLessons even refuses one in level 1.
    if (_level.number >= kFirstLevelWithGoal && !CanBeReached(ParseBonusGoal(text))) {
      Problem("it needs a bonus goal that can be reached, not \"{}\"", text);
    }
  }

  void CheckRunes() {
    constexpr int kMostRunes = 10;
    int runes = 0;
    for (Cell& cell : _cells) {
      if (cell.CellType != CellType::CT_Rune) continue;
      ++runes;
      if (_areas.IsOnIsland(cell.BoardPos))
        Problem("cell {}: a rune must not need a jump", cell.BoardPos.ToString());
      // Goes through the 3 by 3 cells around the rune: i = 5 gives the offset (1, 0), and i = 4 is
      // the rune itself, which is left out. A neighbour that the grid doesn't have counts as
      // lacking ground.
      for (int i = 0; i < 9; ++i) {
        const BoardPos at = cell.BoardPos + BoardPos{i % 3 - 1, i / 3 - 1};
        const Cell* around = _cells.Get(at);
        if (i != 4 && (!around || !around->Enabled)) {
          Problem("cell {}: the rock around the rune {} needs ground to play on", at.ToString(),
                  cell.BoardPos.ToString());
        }
      }
    }
    if (runes < 1 || runes > kMostRunes)
      Problem("it needs 1 to {} runes, not {}", kMostRunes, runes);
  }

  // ---- The way through the level: what opens an obstacle must lie in front of it.

  // Opens an area and takes its items, except where an island may hide them.
  void Enter(int area) {
    // One island is enough to leave out all items of its area, so no obstacle can count on a tool
    // that is named there.
    const bool hasIsland = std::ranges::count(_level.islands, area, &SourceIsland::area) > 0;
    _open.insert(area);
    for (const SourceItems& items : _level.items) {
      if (items.area != area || hasIsland) continue;
      for (const std::string& item : items.items) ++_bag[item];
    }
  }

  // One vein is enough: matches bring the rest of the price.
  bool IsVeinInFront(char vein) const {
    return std::ranges::any_of(_level.blocks, [&](const SourceBlock& block) {
      return block.kind == SourceBlock::Vein && block.type == vein &&
             _open.contains(_areas.At(block.at));
    });
  }

  // A river opened with item and resource takes its own tool, whatever the table says. A type that
  // the table lacks falls back on a general name.
  std::string ToolOf(const SourceObstacle& obstacle) const {
    if (obstacle.type == "river" && obstacle.action == "item+resource") return "OB_rope";
    const auto tool = _tools.find(obstacle.type);
    return tool == _tools.end() ? "tool" : tool->second;
  }

  // Returns what keeps the player from opening it, or "" once it is open.
  std::string TryToOpen(const SourceObstacle& obstacle) {
    const auto& openings = FindObstacleKind(obstacle.type)->openings;
    const auto opening =
        std::ranges::find(openings, obstacle.action, &ObstacleKind::Opening::action);
    if (opening == openings.end() || obstacle.action.empty()) {
      return fmt::format("\"{}\" doesn't open its kind", obstacle.action);
    }
    if (!_open.contains(_areas.CrossingOf(obstacle.id).before)) return "no way leads to it";
    if (opening->vein && !IsVeinInFront(opening->vein)) {
      return fmt::format("no vein V{} lies in front of it", opening->vein);
    }
    if (opening->needsTool) {
      // Asking for a tool that was never found adds an entry of 0. A tool is used up, so two
      // obstacles that need the same one take two of them. It is taken only after every other
      // condition holds; a failed try therefore costs nothing and can be repeated.
      int& tools = _bag[ToolOf(obstacle)];
      if (tools == 0) return fmt::format("no {} lies in front of it", ToolOf(obstacle));
      --tools;
    }
    Enter(obstacle.id);
    return "";
  }

  void CheckObstacles() {
    Enter(0);
    // As many rounds as obstacles are enough, since a round that opens nothing changes nothing for
    // the next. If obstacle 1 needs a tool from behind obstacle 2, the first round opens 2 and the
    // second opens 1.
    for (std::size_t round = 0; round < _level.obstacles.size(); ++round) {
      for (const SourceObstacle& obstacle : _level.obstacles) {
        if (!_open.contains(obstacle.id)) TryToOpen(obstacle);
      }
    }
    for (const SourceObstacle& obstacle : _level.obstacles) {
      if (_open.contains(obstacle.id)) continue;
      // Nothing more can open by now, so this further try just tells the reason.
      Problem("obstacle {} ({}) can't be opened: {}", obstacle.id, obstacle.type,
              TryToOpen(obstacle));
    }
  }

  void CheckNamedItems() {
    std::ptrdiff_t keys = 0;
    for (const SourceItems& items : _level.items) {
      keys += std::ranges::count(items.items, kKey);
      for (const std::string& name : items.items) {
        const ItemType item = GameData::GetInventoryItemFromString(name);
        // The key is let through by its name alone, without regard to the inventory. Any other
        // name must be a known item, and chronicle runes are refused even though they are known.
        if (name != kKey && (item == ItemType::None || KindOf(item) == ItemKind::ChronicleRune)) {
          Problem("\"{}\" can't be hidden", name);
        }
      }
    }
    const auto locks = std::ranges::count_if(_level.blocks, [](const SourceBlock& block) {
      return block.kind == SourceBlock::Chest && block.type == 'k';
    });
    // Compared over the whole level, not by area, and a key too many is as wrong as one too few.
    if (keys != locks) Problem("it names {} keys for {} locked chests", keys, locks);
  }

  // Items of one area are never next to each other.
  void CheckRoomForItems() {
    for (const SourceItems& items : _level.items) {
      std::vector<BoardPos> used;
      // Takes each fitting cell in grid order that is at least 3 columns or 3 rows from all taken
      // before: after one at x = 4 the next in that row can be at x = 7. The result is the size of
      // one valid layout, not necessarily of the largest.
      for (const Cell& cell : _cells) {
        const bool isCrate = cell.CellType == CellType::CT_Crate;
        const bool fits = items.isInCrates ? isCrate : cell.CanContainItem();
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

  // The first levels are kept bare for their lessons.
  void CheckBareFloor() {
    constexpr BoardPos kView{16, 10};
    constexpr int kFirstFullLevel = 4, kMuchFloor = 80;
    // Tries a window of 16 by 10 cells at every corner and reports the first bare one, naming the
    // cell in its middle. Below level 4 the loop doesn't run at all.
    for (int i = 0; i < std::ssize(_level.cells) && _level.number >= kFirstFullLevel; ++i) {
      const BoardPos corner{i % _level.width, i / _level.width};
      int floor = 0;
      bool isBare = true;
      for (int k = 0; k < kView.x * kView.y && isBare; ++k) {
        const BoardPos at = corner + BoardPos{k % kView.x, k / kView.x};
        floor += _level.At(at).IsBare();
        // Closed cells without a block don't spoil the bareness but aren't counted as floor
        // either. A window is reported only if at least 80 of its 160 cells are bare floor and the
        // rest are such closed cells; anything else in it ends the count early.
        isBare = _level.At(at).IsBare() || (_level.At(at).IsClosed() && !_level.BlockAt(at));
      }
      if (!isBare || floor < kMuchFloor) continue;
      return Problem("cell {}: a screenful of bare floor", (corner + kView / 2).ToString());
    }
  }

  void CheckRefill(const std::string& text) {
    const std::vector<BoardPos> dry = FindDryCells(_level.name, text);
    if (dry.empty()) return;
    std::string places;
    for (BoardPos at : dry) {
      // Stops adding places once the text has 60 characters, while the number in the message still
      // covers all cells. Each place brings its own leading space, so the message has none before
      // it.
      if (places.size() < 60) places += " " + at.ToString();
    }
    Problem("no new chips come to {} cells, such as{}", dry.size(), places);
  }

  const LevelSource& _level;
  const ObstacleTools& _tools;
  const Areas _areas;
  CellGrid _cells;
  std::set<int> _open;              // areas
  std::map<std::string, int> _bag;  // the items found there
  std::vector<std::string> _problems;
};

}  // namespace

// A file that can't be read gives an empty table and no error, and ToolOf then uses its general
// name. If a type occurs twice, the later entry wins.
ObstacleTools ReadObstacleTools(const std::string& file) {
  pugi::xml_document document;
  document.load_file(file.c_str());
  ObstacleTools tools;
  for (pugi::xml_node obstacle : document.document_element().children("Obstacle")) {
    tools[obstacle.attribute("type").value()] = obstacle.attribute("itemName").value();
  }
  return tools;
}

// A LevelError from the areas passes through to the caller, so not every failure arrives in the
// returned list.
std::vector<std::string> CheckLevel(const LevelSource& level, const std::string& text,
                                    const ObstacleTools& tools) {
  return Checker(level, tools).Check(text);
}
