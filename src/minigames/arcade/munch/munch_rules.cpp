/*
 * Plays the food table without pictures. `Serve` clears two neighbouring plates, draws the next
 * order from the foods left, brings rows down and lays new napkins once none is left; `FindPair`
 * then tells whether the new order can be served. `MunchChain` is separate and only follows the
 * plates of successive pairs.
 */
#include "minigames/arcade/munch/munch_rules.h"

#include <algorithm>
#include <cstdlib>

namespace minigames {
namespace {

bool IsNear(BoardPos a, BoardPos b) {
  return std::abs(a.x - b.x) + std::abs(a.y - b.y) == 1;
}

}  // namespace

MunchRules::MunchRules(Random& random) {
  int dealt = 0;
  for (const BoardPos at : _foods.RandomPlaces(kColumns * kRows, random)) {
    // The kinds are dealt in turn over the 30 shuffled plates, so each of the three kinds lies on
    // ten.
    _foods[at] = dealt++ % kKinds;
  }
  LayNapkins(random);
  do {
    // The two foods drawn need not be neighbours, so the order is drawn again until some pair fits
    // it.
    ChangeOrder(random);
  } while (!FindPair());
}

bool MunchRules::CanServe(BoardPos a, BoardPos b) const {
  if (!HasFood(a) || !HasFood(b) || !IsNear(a, b)) return false;
  // The sequence of the plates doesn't matter: the order {0, 2} is served by 2 then 0, while {1,
  // 1} needs two plates with 1.
  return std::ranges::is_permutation(Order{_foods[a], _foods[b]}, _order);
}

std::optional<std::pair<BoardPos, BoardPos>> MunchRules::FindPair() const {
  for (const BoardPos at : _foods.Places()) {
    for (const BoardPos near : _foods.Neighbours(at)) {
      if (CanServe(at, near)) return std::pair{at, near};
    }
  }
  return std::nullopt;
}

MunchRules::Serving MunchRules::Serve(BoardPos a, BoardPos b, Random& random) {
  Serving serving;
  for (const BoardPos at : {a, b}) {
    _foods[at] = kNoFood;
    if (std::exchange(_napkins[at], false)) ++serving.napkinsCleared;
  }
  ChangeOrder(random);  // from the remaining foods, before new ones appear

  for (int row = 0; row < kRows; ++row) {
    if (IsRowEmpty(row)) serving.removedRows.push_back(row);
  }
  // Going from the top keeps the later indices valid, as a shift moves only the rows above. With
  // rows 2 and 4 removed, the empty rows end up as 0 and 1.
  for (const int row : serving.removedRows) ShiftRow(_foods, row);
  for (const BoardPos at : _foods.Places()) {
    if (at.y < std::ssize(serving.removedRows)) _foods[at] = random.Range(0, kKinds);
  }

  serving.napkinsRefreshed =
      std::ranges::none_of(_napkins.Places(), [this](BoardPos at) { return _napkins[at]; });
  if (serving.napkinsRefreshed) {
    ++_napkinsInASet;
    LayNapkins(random);
  }
  return serving;
}

// No row is empty before a move, so at least four foods are left after it.
void MunchRules::ChangeOrder(Random& random) {
  std::vector<int> pool;
  for (const BoardPos at : _foods.Places()) {
    if (HasFood(at)) pool.push_back(_foods[at]);
  }
  random.Shuffle(pool);
  _order = {pool[0], pool[1]};
}

bool MunchRules::IsRowEmpty(int row) const {
  return std::ranges::none_of(_foods.Places(),
                              [&](BoardPos at) { return at.y == row && HasFood(at); });
}

void MunchRules::LayNapkins(Random& random) {
  for (const BoardPos at : _napkins.RandomPlaces(_napkinsInASet, random)) _napkins[at] = true;
}

bool MunchChain::Add(BoardPos a, BoardPos b) {
  const auto touches = [this](BoardPos at) {
    return IsNear(at, _plates.back()) || IsNear(at, _plates[_plates.size() - 2]);
  };
  // The empty test comes first, because `touches` reads the last two plates.
  const bool holds = _plates.empty() || touches(a) || touches(b);
  if (!holds) _plates.clear();
  _plates.push_back(a);
  _plates.push_back(b);
  return holds;
}

}  // namespace minigames
