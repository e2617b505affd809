/*
 * Turns the spots of a level into round targets and decides which of them a tap finds; progress
 * lives only in each spot's found flag.
 */
#include "minigames/puzzles/difference/difference_rules.h"

#include <algorithm>

#include "engine/files/named_fields.h"

namespace minigames {

void DifferenceLevel::Thing::Fields(FieldVisitor& field) {
  FIELDS(Picture, Position, Size);
}

void DifferenceLevel::Fields(FieldVisitor& field) {
  FIELDS(Picture, Scenery, Spots);
}

DifferenceRules::DifferenceRules(const DifferenceLevel& level, Random& random) {
  constexpr float kFingerRadius = 44;
  for (const DifferenceLevel::Thing& thing : level.Spots) {
    // The reach is at least 44: a size of 60 gives 44 rather than 30, while 120 gives 60.
    _spots.push_back({thing.Position, std::max(thing.Size / 2, kFingerRadius), random.Range(0, 2)});
  }
}

std::optional<std::size_t> DifferenceRules::Tap(Vec2 at) {
  const auto nearest = std::ranges::min_element(
      _spots, {}, [at](const Spot& spot) { return Distance(at, spot.position); });
  // Only the nearest spot counts, so one already found blocks a farther spot whose reach overlaps
  // it.
  if (nearest->isFound || Distance(at, nearest->position) > nearest->reach) return std::nullopt;
  nearest->isFound = true;
  return static_cast<std::size_t>(nearest - _spots.begin());
}

int DifferenceRules::Found() const {
  return static_cast<int>(std::ranges::count(_spots, true, &Spot::isFound));
}

void DifferenceRules::Restart() {
  for (Spot& spot : _spots) spot.isFound = false;
}

}  // namespace minigames
