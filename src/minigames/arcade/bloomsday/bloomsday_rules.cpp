/*
 * Keeps the bed as plain data. `Plant` puts down the next flower and clears a match; `Grow` then
 * ages the seedlings, fills empty plots and draws the next kind. The two must alternate, because
 * `Plant` leaves `_missed` for `Grow`, and `Grow` sets the `_next` that `Plant` uses. After a
 * miss, `Grow` adds up to two flowers and perhaps a crate to the new seedlings.
 */
#include "minigames/arcade/bloomsday/bloomsday_rules.h"

#include <algorithm>

namespace minigames {
namespace {

using enum BloomsdayPlot::Content;

constexpr int kFlowersAtStart = 10, kDirtAtStart = 3;
constexpr int kNewSeedlings = 2, kFlowersForAMiss = 2;
constexpr std::size_t kSmallestMatch = 3;
constexpr int kGrowthsBetweenCrates = 2;
constexpr float kCrateChance = 0.2f;

}  // namespace

BloomsdayRules::BloomsdayRules(Random& random) {
  for (const BoardPos at : _bed.RandomPlaces(kFlowersAtStart, random)) {
    _bed[at] = {Flower, random.Range(0, kKinds)};
  }
  for (const BoardPos at : _bed.RandomPlaces(kDirtAtStart, random)) _bed[at].hasDirt = true;
}

bool BloomsdayRules::TestNextMovePosibility() const {
  return std::ranges::any_of(_bed.Places(), [this](BoardPos at) { return CanPlant(at); });
}

BloomsdayRules::Planting BloomsdayRules::Plant(BoardPos at) {
  Planting planting;
  planting.replacedSeedling = _bed[at].content == Seedling;
  _bed[at] = {Flower, _next, _bed[at].hasDirt};

  const std::vector<BoardPos> group = GroupOf(at);
  _missed = group.size() < kSmallestMatch;
  if (_missed) return planting;

  planting.matched = group;
  for (const BoardPos matched : group) {
    planting.clearedDirt |= _bed[matched].hasDirt;
    // Also drops the dirt, so `clearedDirt` has to be worked out first.
    _bed[matched] = {};
    BreakCratesNear(matched, planting.brokenCrates);
  }
  return planting;
}

std::vector<BoardPos> BloomsdayRules::GroupOf(BoardPos planted) const {
  std::vector<BoardPos> group{planted};
  for (const BoardPos at : _bed.Places()) {
    // The planted plot shares both lines and is left out, being in the group already. Gaps don't
    // matter: one flower in the row and one in the column make a match of three.
    const bool isInLine = (at.x == planted.x) != (at.y == planted.y);
    if (isInLine && _bed[at].content == Flower && _bed[at].kind == _next) group.push_back(at);
  }
  return group;
}

void BloomsdayRules::BreakCratesNear(BoardPos at, std::vector<BoardPos>& broken) {
  for (const BoardPos near : _bed.Neighbours(at)) {
    if (_bed[near].content != Crate) continue;
    _bed[near] = {};
    broken.push_back(near);
  }
}

void BloomsdayRules::Grow(Random& random) {
  ++_growthsSinceCrate;
  _next = random.Range(0, kKinds);

  std::vector<BoardPos> empty;
  for (const BoardPos at : _bed.Places()) {
    if (_bed[at].content == Empty) empty.push_back(at);
    if (_bed[at].content == Seedling) _bed[at].content = Flower;
  }
  random.Shuffle(empty);
  // Takes plots from the end of the shuffled list and removes them from it, so no plot is filled
  // twice. With too few empty plots it adds fewer; dirt stays as it is.
  const auto add = [&](BloomsdayPlot::Content content, int count) {
    for (; count > 0 && !empty.empty(); --count, empty.pop_back()) {
      _bed[empty.back()].content = content;
      _bed[empty.back()].kind = random.Range(0, kKinds);
    }
  };

  add(Seedling, kNewSeedlings);
  if (!_missed) return;
  add(Flower, kFlowersForAMiss);
  // The counter has risen before this test: the growth right after a crate sees 1 and adds none,
  // the second may add one.
  if (empty.empty() || _growthsSinceCrate < kGrowthsBetweenCrates) return;
  if (random.Share() > kCrateChance) return;
  add(Crate, 1);
  _growthsSinceCrate = 0;
}

}  // namespace minigames
