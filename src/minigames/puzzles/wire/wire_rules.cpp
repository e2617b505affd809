#include "minigames/puzzles/wire/wire_rules.h"

#include <algorithm>

#include "engine/files/named_fields.h"

namespace minigames {

void WireRevudeLevelData::Point::Fields(FieldVisitor& field) {
  FIELDS(Start, Solution, Movable);
}

void WireRevudeLevelData::Line::Fields(FieldVisitor& field) {
  FIELDS(From, To);
}

void WireRevudeLevelData::Fields(FieldVisitor& field) {
  FIELDS(Aims, Points, Lines);
}

std::string WireRevudeLevelData::Problem() const {
  if (Aims.empty() || Lines.empty()) return "it needs aims and wires";
  const bool isLoose = std::ranges::any_of(
      Lines, [this](const Line& line) { return std::max(line.From, line.To) >= Points.size(); });
  return isLoose ? "a wire names a joint that does not exist" : "";
}

bool IsOnWire(Vec2 aim, Vec2 start, Vec2 end) {
  constexpr float kReach = 10;
  const Vec2 wire = end - start, toAim = aim - start;
  const float along = wire.x * toAim.x + wire.y * toAim.y;
  const float across = wire.x * toAim.y - wire.y * toAim.x;
  const float length = wire.Length();  // `along` and `across` are multiplied by it
  return along > 0 && along < length * length && std::abs(across) <= kReach * length;
}

WireRules::WireRules(const WireRevudeLevelData& level) : _level(level) {
  for (const WireRevudeLevelData::Point& point : level.Points) _joints.push_back(point.Start);
}

void WireRules::Move(std::size_t joint, Vec2 to) {
  if (!_level.Points[joint].Movable) return;
  _joints[joint] = {std::clamp(to.x, kLimits.x, kLimits.Right()),
                    std::clamp(to.y, kLimits.y, kLimits.Top())};
}

bool WireRules::IsLit(std::size_t aim) const {
  return std::ranges::any_of(_level.Lines, [&](const WireRevudeLevelData::Line& line) {
    return IsOnWire(_level.Aims[aim], _joints[line.From], _joints[line.To]);
  });
}

bool WireRules::IsSolved() const {
  for (std::size_t aim = 0; aim < _level.Aims.size(); ++aim) {
    if (!IsLit(aim)) return false;
  }
  return true;
}

}  // namespace minigames
