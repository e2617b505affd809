#include "board/level/islands.h"

#include <unordered_set>
#include <vector>

namespace {

const Cell* NearestOpenLand(CellGrid& cells, BoardPos at) {
  const Cell* nearest = nullptr;
  for (const Cell& cell : cells) {
    if (!cell.ShowsPart(CellPart::BaseTile)) continue;
    if (!nearest || cell.BoardPos.DistanceTo(at) < nearest->BoardPos.DistanceTo(at))
      nearest = &cell;
  }
  return nearest;
}

// Floor lies under the way through an obstacle too.
bool LeadsTo(CellGrid& cells, const Cell* from, const Cell* to) {
  constexpr BoardPos kSides[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
  std::unordered_set<const Cell*> reached{from};
  for (std::vector open{from}; !open.empty() && !reached.contains(to);) {
    const BoardPos at = open.back()->BoardPos;
    open.pop_back();
    for (BoardPos side : kSides) {
      const Cell* next = cells.Get(at + side);
      if (next && next->Parts.Has(CellPart::BaseTile) && reached.insert(next).second) {
        open.push_back(next);
      }
    }
  }
  return reached.contains(to);
}

}  // namespace

bool IsOnIsland(CellGrid& cells, BoardPos start, BoardPos at) {
  const Cell* here = NearestOpenLand(cells, at);
  return here && !LeadsTo(cells, here, NearestOpenLand(cells, start));
}
