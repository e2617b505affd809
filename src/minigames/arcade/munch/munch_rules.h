#pragma once

#include <array>
#include <optional>
#include <utility>
#include <vector>

#include "engine/basics/random.h"
#include "minigames/puzzles/grid.h"

namespace minigames {

// A table of plates, and an order of two foods that must be served from neighbouring plates. Row
// 0 is the top one. Foods move down with their rows; napkins stay on their plates.
class MunchRules {
 public:
  static constexpr int kColumns = 5, kRows = 6, kKinds = 3, kNoFood = -1;
  using Order = std::array<int, 2>;

  struct Serving {
    int napkinsCleared = 0;
    std::vector<int> removedRows;  // from the top; that many new rows came in above
    bool napkinsRefreshed = false;
  };
  static constexpr int kPairPoints = 2, kNapkinPoints = 5;

  MunchRules() = default;
  explicit MunchRules(Random& random);  // a new run, whose first order can be served
  MunchRules(Grid<int> foods, Grid<bool> napkins, Order order)
      : _foods(std::move(foods)), _napkins(std::move(napkins)), _order(order) {}

  const Grid<int>& Foods() const { return _foods; }
  const Grid<bool>& Napkins() const { return _napkins; }
  Order CurrentOrder() const { return _order; }
  bool HasFood(BoardPos at) const { return _foods.Contains(at) && _foods[at] != kNoFood; }
  bool CanServe(BoardPos a, BoardPos b) const;
  std::optional<std::pair<BoardPos, BoardPos>> FindPair() const;  // none: the run is over

  Serving Serve(BoardPos a, BoardPos b, Random& random);  // where `CanServe`

  // Moves an empty row to the top, and the rows above it down.
  template <class T>
  static void ShiftRow(Grid<T>& grid, int row) {
    for (int y = row; y > 0; --y) {
      for (int x = 0; x < kColumns; ++x) std::swap(grid[{x, y}], grid[{x, y - 1}]);
    }
  }

 private:
  void ChangeOrder(Random& random);
  bool IsRowEmpty(int row) const;
  void LayNapkins(Random& random);

  Grid<int> _foods{kColumns, kRows, kNoFood};
  Grid<bool> _napkins{kColumns, kRows};
  Order _order{};
  int _napkinsInASet = 10;
};

// Pairs served one after the other, each touching the previous one. A chain earns no points,
// only effects and sounds.
class MunchChain {
 public:
  bool Add(BoardPos a, BoardPos b);  // false if the chain broke; the pair then begins a new one
  int Pairs() const { return static_cast<int>(_plates.size() / 2); }
  const std::vector<BoardPos>& Plates() const { return _plates; }  // the newest last

 private:
  std::vector<BoardPos> _plates;
};

}  // namespace minigames
