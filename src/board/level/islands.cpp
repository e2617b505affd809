/*
 * Finds land that can't be reached from the start by steps to the four neighbours. Spread floods
 * from one cell and notes what it meets in a set; IslandsOf begins with the mainland's set and
 * floods on from the other cells. The nearest land is chosen by what shows, but the flood also
 * crosses floor that is still hidden.
 */
#include "board/level/islands.h"

#include <unordered_set>
#include <vector>

namespace {

// On a tie the earlier cell in the grid's order wins; null if no cell shows its base tile.
const Cell* NearestOpenLand(CellGrid& cells, BoardPos at) {
  const Cell* nearest = nullptr;
  for (const Cell& cell : cells) {
    if (!cell.ShowsPart(CellPart::BaseTile)) continue;
    if (!nearest || cell.BoardPos.DistanceTo(at) < nearest->BoardPos.DistanceTo(at))
      nearest = &cell;
  }
  return nearest;
}

using Land = std::unordered_set<const Cell*>;

// Adds all land that is connected to a cell, and returns what is new of it. Ways through
// obstacles have floor too.
std::vector<BoardPos> Spread(CellGrid& cells, const Cell* from, Land& reached) {
  constexpr BoardPos kSides[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
  std::vector<BoardPos> found;
  const auto add = [&](const Cell* cell) {
    if (cell && cell->Parts.Has(CellPart::BaseTile) && reached.insert(cell).second) {
      found.push_back(cell->BoardPos);
    }
  };
  add(from);
  // `found` is also the queue, read by index because adding to it may move its memory.
  for (std::size_t next = 0; next < found.size(); ++next) {
    for (BoardPos side : kSides) add(cells.Get(found[next] + side));
  }
  return found;
}

Land Mainland(CellGrid& cells, BoardPos start) {
  Land land;
  Spread(cells, NearestOpenLand(cells, start), land);
  return land;
}

}  // namespace

bool IsOnIsland(CellGrid& cells, BoardPos start, BoardPos at) {
  const Cell* here = NearestOpenLand(cells, at);
  return here && !Mainland(cells, start).contains(here);
}

std::vector<Island> IslandsOf(CellGrid& cells, BoardPos start) {
  std::vector<Island> islands;
  Land reached = Mainland(cells, start);
  for (const Cell& cell : cells) {
    // Empty for a cell without land or one already reached, so each island is listed once.
    Island island = Spread(cells, &cell, reached);
    if (!island.empty()) islands.push_back(std::move(island));
  }
  return islands;
}
