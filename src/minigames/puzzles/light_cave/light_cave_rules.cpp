/*
 * Follows a ray from cell to cell through the cave and reports which objects it touches and how it
 * leaves the last one. The objects keep their level data, while their current directions are in a
 * parallel list that Rotate and TurnToSolution change. Nothing is cached: each trace starts again
 * at the entry, so it reflects the latest turn.
 */
#include "minigames/puzzles/light_cave/light_cave_rules.h"

#include <algorithm>

#include "engine/files/named_fields.h"

namespace minigames {
namespace {

constexpr BoardPos kFaces[] = {{1, 1}, {1, -1}, {-1, -1}, {-1, 1}};  // by a mirror's direction
constexpr int kDirections = std::size(kFaces);

}  // namespace

std::span<const EnumName> NamesOf(ECaveObjectType) {
  static constexpr EnumName names[] = {{"Mirror", 0}, {"Crystal", 1}};
  return names;
}

void LightCaveObjectData::Fields(FieldVisitor& field) {
  FIELDS(ObjectType, X, Y, Direction, DirectionStart);
}

std::string LightCaveLevelData::Problem() const {
  Grid<bool> taken(LightCaveRules::kWidth, LightCaveRules::kHeight);
  for (const LightCaveObjectData& object : CaveObjects) {
    if (!taken.Contains(object.Cell())) return object.Cell().ToString() + " is outside the cave";
    if (std::exchange(taken[object.Cell()], true)) return object.Cell().ToString() + " is taken";
  }
  // An empty list counts as all mirrors too, so it is also reported as having no crystal.
  return std::ranges::all_of(CaveObjects, &LightCaveObjectData::IsMirror) ? "it has no crystal"
                                                                          : "";
}

LightCaveRules::LightCaveRules(const LightCaveLevelData& level) : _objects(level.CaveObjects) {
  for (const LightCaveObjectData& object : _objects) _directions.push_back(object.DirectionStart);
}

bool LightCaveRules::Rotate(std::size_t object) {
  if (!_objects[object].IsMirror()) return false;
  int& direction = _directions[object];
  // Wraps from 3 to 0, and a mirror without a direction (-1) starts at 0.
  direction = direction < 0 || direction + 1 >= kDirections ? 0 : direction + 1;
  return true;
}

void LightCaveRules::TurnToSolution() {
  for (std::size_t i = 0; i < _objects.size(); ++i) _directions[i] = _objects[i].Direction;
}

std::optional<std::size_t> LightCaveRules::NextObject(BoardPos from, BoardPos direction) const {
  // Starts at 1 to skip the object the ray leaves. Up to 21 steps span the widest row, and the
  // entry is only 12 steps above row 0.
  for (int steps = 1; steps < kWidth; ++steps) {
    const auto found =
        std::ranges::find(_objects, from + direction * steps, &LightCaveObjectData::Cell);
    if (found != _objects.end()) return static_cast<std::size_t>(found - _objects.begin());
  }
  return std::nullopt;
}

BoardPos LightCaveRules::Reflect(std::size_t object, BoardPos direction) const {
  const int turn = _directions[object];
  if (!_objects[object].IsMirror() || turn < 0 || turn >= kDirections) return {};
  const BoardPos face = kFaces[turn];
  // The ray must run against the face. With face {1, 1}, a falling ray {0, -1} gives -1 and leaves
  // as {0, -1} + {1, 1} = {1, 0}, to the right; a rising ray {0, 1} gives 1, meets the back and
  // ends.
  const bool meetsFace = direction.x * face.x + direction.y * face.y < 0;
  return meetsFace ? direction + face : BoardPos{};
}

LightCaveRules::Ray LightCaveRules::Trace() const {
  Ray ray{{}, {0, -1}};
  BoardPos at = kEntry;
  // Each pass either adds an object not touched before or ends the ray, so the loop terminates.
  while (ray.leaves != BoardPos::Zero) {
    const std::optional<std::size_t> next = NextObject(at, ray.leaves);
    if (!next) break;
    // A ray that meets a mirror again hits its back: both ways to its face are used.
    const bool isBack = std::ranges::find(ray.touched, *next) != ray.touched.end();
    ray.touched.push_back(*next);
    ray.leaves = isBack ? BoardPos::Zero : Reflect(*next, ray.leaves);
    at = _objects[*next].Cell();
  }
  return ray;
}

bool LightCaveRules::IsSolved() const {
  const Ray ray = Trace();
  // Reflect stops the ray at any crystal, so a crystal can only be the last object touched.
  return !ray.touched.empty() && !_objects[ray.touched.back()].IsMirror();
}

}  // namespace minigames
