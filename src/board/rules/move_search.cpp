/*
 * Searches for swaps by looking at pairs of equal chips and at the places from which a third could
 * join them. The same offsets serve rows and columns: Look turns them for the second pass. The
 * result is a flat list with two cells for each swap, and a swap that completes both a row and a
 * column can appear twice.
 */
#include "board/rules/move_search.h"

#include <array>

#include "board/rules/match_strategy.h"
#include "board/rules/matches.h"

namespace {

// Positions around a chip, seen along a row: (1, 0) is its neighbour on the right. Along a column
// x and y change places.
struct PairMove {
  // `chip` is where the third chip is now, and `target` the place beside the pair where it would
  // complete the run. For a pair at x = 4 and 5, the entry {3, 0}, {2, 0} means a chip at x = 7
  // that moves to x = 6.
  BoardPos chip, target;
};
// The chip and its neighbour are equal. An equal third chip moves to either end.
constexpr std::array<PairMove, 6> kPairMovesInRow{{{{-2, 0}, {-1, 0}},
                                                   {{-1, -1}, {-1, 0}},
                                                   {{-1, 1}, {-1, 0}},
                                                   {{2, -1}, {2, 0}},
                                                   {{2, 1}, {2, 0}},
                                                   {{3, 0}, {2, 0}}}};

class MoveFinder {
 public:
  MoveFinder(CellGrid& cells, const BoardRect& rect)
      : _cells(cells),
        _left(rect.FirstColumn()),
        _top(rect.FirstRow()),
        _right(_left + static_cast<int>(rect.right - rect.left)),
        _bottom(_top + static_cast<int>(rect.bottom - rect.top)) {}

  CellList Find() {
    for (int y = _top; y < _bottom; ++y) {
      for (int x = _left; x < _right; ++x) Look({x, y}, false);
    }
    for (int x = _left + 1; x < _right; ++x) {
      for (int y = _top + 1; y < _bottom; ++y) Look({x, y}, true);
    }
    // A member is not moved on return by itself. The list is given away here, so a finder is good
    // for one search.
    return std::move(_moves);
  }

 private:
  static BoardPos Turned(BoardPos step, bool isColumn) {
    return isColumn ? BoardPos{step.y, step.x} : step;
  }

  // Gives null outside the rectangle, which CanGet turns down, so Look can try its offsets without
  // checking the edges.
  Cell* Get(BoardPos at) {
    const bool isInside = at.x >= _left && at.x <= _right && at.y >= _top && at.y <= _bottom;
    return isInside ? _cells.Get(at) : nullptr;
  }
  bool Has(BoardPos at, int chip) {
    const Cell* cell = Get(at);
    return CanGet(cell) && cell->ChipType == chip;
  }

  void Look(BoardPos at, bool isColumn) {
    const Cell* cell = Get(at);
    // Gems make no runs, so they can't be the start of one.
    if (!CanGet(cell) || cell->IsGem()) return;
    const auto beside = [&](BoardPos step) { return at + Turned(step, isColumn); };
    const int chip = cell->ChipType;
    // Looking at one side is enough, because a pair is found from its left or upper chip.
    if (Has(beside({1, 0}), chip)) {
      for (const PairMove& move : kPairMovesInRow) {
        if (Has(beside(move.chip), chip)) Add(beside(move.target), beside(move.chip));
      }
    }
    // An equal third chip moves into the gap between two.
    if (Has(beside({2, 0}), chip)) {
      // With equal chips at x = 2 and 4, the third one comes from directly above or below x = 3.
      // In a column it comes from the left or right.
      for (const int side : {-1, 1}) {
        if (Has(beside({1, side}), chip)) Add(beside({1, side}), beside({1, 0}));
      }
    }
  }

  void Add(BoardPos one, BoardPos other) {
    Cell *cell1 = Get(one), *cell2 = Get(other);
    // Stricter than the search itself: a chip that may not be moved can still be part of a run,
    // but can't be swapped. Both cells are added or neither, because FindMoveInReach reads the
    // list in twos.
    if (!MatchStrategy::CanSelect(cell1) || !MatchStrategy::CanSelect(cell2)) return;
    _moves.push_back(cell1);
    _moves.push_back(cell2);
  }

  CellGrid& _cells;
  int _left, _top, _right, _bottom;
  CellList _moves;
};

}  // namespace

CellList FindMoves(CellGrid& cells, const BoardRect& rect) {
  return MoveFinder(cells, rect).Find();
}
