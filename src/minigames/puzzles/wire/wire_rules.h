#pragma once

#include <string>
#include <vector>

#include "engine/files/fields.h"

namespace minigames {

struct WireRevudeLevelData {
  struct Point {
    Vec2 Start, Solution;  // a fixed one needs only its start
    bool Movable = false;
    void Fields(FieldVisitor& field);
  };
  struct Line {
    std::size_t From = 0, To = 0;  // indices in `Points`
    void Fields(FieldVisitor& field);
  };

  std::vector<Vec2> Aims;
  std::vector<Point> Points;
  std::vector<Line> Lines;

  void Fields(FieldVisitor& field);
  std::string Problem() const;
};

// Close enough to the straight wire, and between its ends.
bool IsOnWire(Vec2 aim, Vec2 start, Vec2 end);

// Joints are moved until a wire runs over every aim.
class WireRules {
 public:
  static constexpr Rect kLimits{-405, -251, 837, 514};  // that a joint can't leave

  WireRules() = default;
  explicit WireRules(const WireRevudeLevelData& level);

  Vec2 Joint(std::size_t joint) const { return _joints[joint]; }
  void Move(std::size_t joint, Vec2 to);  // a fixed one stays
  bool IsLit(std::size_t aim) const;
  bool IsSolved() const;

 private:
  WireRevudeLevelData _level;
  std::vector<Vec2> _joints;
};

}  // namespace minigames
