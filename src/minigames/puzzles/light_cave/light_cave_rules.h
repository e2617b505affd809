#pragma once

#include <optional>
#include <string>
#include <vector>

#include "minigames/puzzles/grid.h"

namespace minigames {

enum class ECaveObjectType { Mirror, Crystal };
std::span<const EnumName> NamesOf(ECaveObjectType);

struct LightCaveObjectData {
  ECaveObjectType ObjectType = ECaveObjectType::Mirror;
  int X = 0, Y = 0;  // row 0 is the lowest
  // Where a mirror faces, in the solution and at the start: 0 is the upper right, then clockwise.
  int Direction = -1, DirectionStart = -1;

  void Fields(FieldVisitor& field);
  BoardPos Cell() const { return {X, Y}; }
  bool IsMirror() const { return ObjectType == ECaveObjectType::Mirror; }
};

struct LightCaveLevelData {
  std::vector<LightCaveObjectData> CaveObjects;

  void Fields(FieldVisitor& field) { field("CaveObjects", CaveObjects); }
  std::string Problem() const;
};

// A ray falls into the cave, and one-sided mirrors are turned until it reaches a crystal.
// Objects are identified by their index in the level's list.
class LightCaveRules {
 public:
  static constexpr int kWidth = 22, kHeight = 10;
  static constexpr BoardPos kEntry{10, 12};

  struct Ray {
    std::vector<std::size_t> touched;  // from the entry on
    BoardPos leaves;                   // its direction after the last of them; zero: it ends there
  };

  LightCaveRules() = default;
  explicit LightCaveRules(const LightCaveLevelData& level);

  int Direction(std::size_t object) const { return _directions[object]; }
  bool Rotate(std::size_t object);  // a quarter turn; false for a crystal
  void TurnToSolution();
  Ray Trace() const;
  bool IsSolved() const;

 private:
  std::optional<std::size_t> NextObject(BoardPos from, BoardPos direction) const;
  BoardPos Reflect(std::size_t object, BoardPos direction) const;

  std::vector<LightCaveObjectData> _objects;
  std::vector<int> _directions;
};

}  // namespace minigames
