#include "minigames/puzzles/bridge_builder/bridge_builder_rules.h"

#include <algorithm>

namespace minigames {

std::string BridgeBuilderLevelData::Problem() const {
  if (std::ssize(Columns) != BridgeBuilderRules::kColumns) return "it needs 17 columns";
  return Columns.find('.') == Columns.npos ? "no column is missing" : "";
}

BridgeBuilderRules::BridgeBuilderRules(const BridgeBuilderLevelData& level, Random& random) {
  for (const BoardPos cell : _tiles.Places()) {
    _tiles[cell] = random.Range(0, kKinds);
    _planks[cell] = level.Columns[static_cast<std::size_t>(cell.x)] != '.';
  }
}

std::vector<BoardPos> BridgeBuilderRules::CellsOf(BoardPos a, BoardPos b) {
  std::vector<BoardPos> cells;
  for (int y = std::min(a.y, b.y); y <= std::max(a.y, b.y); ++y) {
    for (int x = std::min(a.x, b.x); x <= std::max(a.x, b.x); ++x) cells.push_back({x, y});
  }
  return cells;
}

BridgeBuilderRules::Selection BridgeBuilderRules::Judge(BoardPos a, BoardPos b) const {
  if (a.x == b.x || a.y == b.y) return Selection::TooThin;
  const int kind = _tiles[a];
  const bool areAlike =
      _tiles[b] == kind && _tiles[{a.x, b.y}] == kind && _tiles[{b.x, a.y}] == kind;
  return areAlike ? Selection::Match : Selection::Wrong;
}

BridgeBuilderRules::Selection BridgeBuilderRules::Select(BoardPos a, BoardPos b, Random& random) {
  const Selection selection = Judge(a, b);
  if (selection != Selection::Match) return selection;
  for (const BoardPos cell : CellsOf(a, b)) {
    _planks[cell] = true;
    _tiles[cell] = random.Range(0, kKinds);
  }
  return selection;
}

bool BridgeBuilderRules::IsRepaired() const {
  return std::ranges::all_of(_planks.Places(), [this](BoardPos cell) { return _planks[cell]; });
}

}  // namespace minigames
