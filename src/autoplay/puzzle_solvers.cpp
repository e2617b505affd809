/*
 * Works out puzzle moves from rules objects alone, without touching the screen. The functions
 * named Next look at a state and return one move, or nothing if they find none; the caller carries
 * it out and asks again with the new state. The others solve a whole puzzle in one call: the cave
 * and the pipes by backtracking, the nonogram by repeated deduction. Nothing is remembered between
 * calls.
 */
#include "autoplay/puzzle_solvers.h"

#include <algorithm>

namespace minigames {

std::optional<std::pair<std::size_t, std::size_t>> NextSwap(const MoveWaterRules& rules) {
  const auto& hexes = rules.Hexes();
  for (std::size_t to = 0; to < hexes.size(); ++to) {
    if (hexes[to].pipes == hexes[to].answer) continue;
    // Looks only behind `to`, so places settled earlier aren't disturbed. With pipes A B C and
    // answers C B A, the first swap is 2 with 0, and then all are right.
    for (std::size_t from = to + 1; from < hexes.size(); ++from) {
      if (!hexes[from].locked && hexes[from].pipes == hexes[to].answer) return {{from, to}};
    }
  }
  return std::nullopt;
}

std::optional<CellPair> NextSwap(const CastleRules& rules, const CastleLevelData& level) {
  auto wanted = level.Solution.begin();
  for (const BoardPos room : rules.Rooms().Places()) {
    // Solution lists its items in the order of Places(), so the iterator must advance for each
    // room, even for one that needs no change. A negative item means that any content will do.
    const int item = *wanted++;
    if (item >= 0 && rules.Rooms()[room] != item) return {{rules.GetItemPos(item), room}};
  }
  return std::nullopt;
}

std::optional<CellPair> NextMatch(const LockpickingRules& rules) {
  const auto has = [&](BoardPos at) {
    return rules.Pieces().Contains(at) && rules.Pieces()[at] != LockpickingRules::kNoPiece;
  };
  const auto worth = [&](BoardPos at, BoardPos partner) {
    // A piece earns 12 for a tumbler in its row and 3 for each empty cell there. Two pieces side
    // by side in a tumbler row with two gaps are worth 18 each, so 36, and stranding one neighbour
    // lowers that to 21.
    int value = rules.HasTumbler(at.y) ? 12 : 0;
    for (int x = 0; x < LockpickingRules::kColumns; ++x) value += has({x, at.y}) ? 0 : 3;
    for (const BoardPos side : PipesRules::kSides) {
      const BoardPos left = at + side;
      // A neighbour is stranded if, once this pair is gone, no other piece is beside it.
      const bool isStranded = std::ranges::none_of(PipesRules::kSides, [&](BoardPos next) {
        return left + next != at && left + next != partner && has(left + next);
      });
      if (left != partner && has(left) && isStranded) value -= 15;
    }
    return value;
  };
  std::optional<CellPair> best;
  int bestWorth = 0;
  for (const BoardPos a : rules.Pieces().Places()) {
    // Looking only one step ahead in x and in y meets each adjacent pair once.
    for (const BoardPos b : {a + BoardPos{1, 0}, a + BoardPos{0, 1}}) {
      if (!rules.IsMatch(a, b)) continue;
      const int value = worth(a, b) + worth(b, a);
      // The first match is taken whatever its worth, because the sum may be negative and a poor
      // match is better than none. Ties keep the earlier one.
      if (!best || value > bestWorth) best = {a, b}, bestWorth = value;
    }
  }
  return best;
}

std::optional<CellPair> NextRectangle(const BridgeBuilderRules& rules, Random& random) {
  std::vector<CellPair> matches;
  const std::vector<BoardPos> cells = rules.Tiles().Places();
  for (const BoardPos a : cells) {
    for (const BoardPos b : cells) {
      // Both coordinates must grow from a to b, so a rectangle is listed once and spans at least
      // two cells each way.
      const bool isMatch =
          a.x < b.x && a.y < b.y && rules.Judge(a, b) == BridgeBuilderRules::Selection::Match;
      if (isMatch) matches.emplace_back(a, b);
    }
  }
  if (matches.empty()) return std::nullopt;
  // max returns the first of equal elements, so shuffling beforehand makes the choice among ties
  // random, also when no match lays a plank.
  random.Shuffle(matches);
  return std::ranges::max(matches, {}, [&](const CellPair& corners) {
    return std::ranges::count_if(rules.CellsOf(corners.first, corners.second),
                                 [&](BoardPos cell) { return !rules.HasPlank(cell); });
  });
}

// The first `fixed` mirrors on the ray's path are settled, and this call tries the directions of
// the next one. The rules are a copy, so turns made here don't leak back to the caller.
bool SolveCave(LightCaveRules rules, std::vector<std::size_t>& taps, std::size_t fixed) {
  if (rules.IsSolved()) return true;
  const std::vector<std::size_t> touched = rules.Trace().touched;
  // Stops if the ray meets no further mirror, or comes back to a settled one. With touched 4, 7, 4
  // and fixed 2, mirror 4 is first found at 0, so it may not be turned again.
  if (fixed >= touched.size() || std::ranges::find(touched, touched[fixed]) - touched.begin() <
                                     static_cast<std::ptrdiff_t>(fixed)) {
    return false;
  }
  for (int turn = 0; turn < 4; ++turn) {
    // Tried before turning, so a mirror that already stands right adds no taps. Success in the
    // third round leaves two.
    if (SolveCave(rules, taps, fixed + 1)) return true;
    rules.Rotate(touched[fixed]);
    taps.push_back(touched[fixed]);
  }
  // Failed calls further down have removed their own taps, so the last four are the ones added
  // here.
  taps.resize(taps.size() - 4);
  return false;
}

Grid<int> ReasonOut(const NonogramRules& rules) {
  Grid<int> known(rules.Size(), rules.Size(), -1);
  Grid<bool> tried(rules.Size(), rules.Size());
  // Each pass clears the flag first, and the loop ends after a pass that settled no cell. A cell
  // settled in a row can help its column, and the reverse.
  for (bool learned = true; std::exchange(learned, false);) {
    for (const NonogramRules::Line& line : rules.Lines()) {
      const std::vector<int> clues = rules.Clues(line);
      // `always` keeps the marks shared by all fitting patterns, `ever` those found in at least
      // one. For four cells and a clue of 3, the patterns 0111 and 1110 give 0110 and 1111, so the
      // two middle cells are marked and the outer ones stay open.
      unsigned always = ~0u, ever = 0;
      // Tries all patterns, so the work doubles with each cell, and a line must be shorter than
      // the bits of an unsigned.
      for (unsigned marks = 0; marks < 1u << line.size(); ++marks) {
        bool fits = true;
        for (std::size_t i = 0; i < line.size() && fits; ++i) {
          tried[line[i]] = marks >> i & 1;
          // Fails only if the cell is known to be the opposite. An unknown cell, -1, agrees with
          // both.
          fits = known[line[i]] != (tried[line[i]] ? 0 : 1);
        }
        if (fits && NonogramRules::Runs(tried, line) == clues) always &= marks, ever |= marks;
      }
      for (std::size_t i = 0; i < line.size(); ++i) {
        // If no pattern fits, the two masks differ in each bit and nothing is learned.
        if (known[line[i]] >= 0 || (always ^ ever) >> i & 1) continue;
        known[line[i]] = always >> i & 1;
        learned = true;
      }
    }
  }
  return known;
}

// Settles the slots row by row: with four columns, index 6 is column 2 of row 1. On success
// `rules` is left in the solved state.
bool TurnPipes(PipesRules& rules, int index) {
  const Grid<PipesRules::Slot>& slots = rules.Slots();
  const BoardPos at{index % slots.Columns(), index / slots.Columns()};
  if (!slots.Contains(at)) return rules.IsSolved();
  // Both cells must open to each other or neither may. Side + 2 modulo 4 is the opposite side, so
  // 0 faces 2 and 3 faces 1.
  const auto meets = [&](int side) {  // the cell above, or the one to the left
    const BoardPos next = at + PipesRules::kSides[side];
    return slots[at].OpensTo(side) == (slots.Contains(next) && slots[next].OpensTo((side + 2) % 4));
  };
  // The cells to the right and below aren't settled yet, so an opening towards them is refused
  // only if there is no piece to meet it.
  const auto leaks = [&](int side) {
    const BoardPos next = at + PipesRules::kSides[side];
    return slots[at].OpensTo(side) && !(slots.Contains(next) && slots[next].HasPiece());
  };
  for (int turn = 0; turn < 4; ++turn) {
    if (meets(0) && meets(3) && !leaks(1) && !leaks(2) && TurnPipes(rules, index + 1)) return true;
    // A slot that refuses to turn is tested just once, as it stands.
    if (!rules.Turn(at)) break;
  }
  return false;
}

std::optional<CellPair> NextPipeMove(const PipesRules& rules, const PipesRules& solved) {
  const std::vector<BoardPos> cells = rules.Slots().Places();
  for (const BoardPos to : cells) {
    const PipesRules::Slot &is = rules.Slots()[to], &should = solved.Slots()[to];
    if (!should.CanTurn()) continue;
    // A piece in place is turned by a tap, one call at a time, until its turns agree with the
    // solution.
    if (is.HasPiece() && is.turns != should.turns) return {{to, to}};
    for (const BoardPos from : cells) {
      // A piece is spare if it has the right type and lies where the solution has none. It is only
      // brought here; a later call sees to its direction.
      const bool isSpare =
          rules.Slots()[from].type == should.type && !solved.Slots()[from].HasPiece();
      if (!is.HasPiece() && isSpare) return {{from, to}};
    }
  }
  return std::nullopt;
}

}  // namespace minigames
