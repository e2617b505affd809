#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/basics/random.h"
#include "minigames/puzzles/grid.h"

namespace minigames {

// Hexes have a corner at the top. Row 0 is the top one; odd rows are shifted half a hex to the
// right and are one hex shorter. Sides count counter-clockwise from the right one.
constexpr int kHexSides = 6;
BoardPos HexNeighbour(BoardPos at, int side);

struct MoveWaterLevel {
  struct Pipe {
    std::vector<Vec2> Way;  // from hex to hex; both its ends are locked
    void Fields(FieldVisitor& field) { field("Way", Way); }
  };
  static constexpr std::size_t kColors = 4;

  int Columns = 0, Rows = 0;
  std::vector<Pipe> Pipes;  // each in a colour of its own
  std::vector<Vec2> Locked;

  void Fields(FieldVisitor& field);
  bool HasHex(BoardPos at) const;
  std::string Problem() const;
};

// For each colour, a bit for every side that its pipe crosses.
using HexPipes = std::array<unsigned, MoveWaterLevel::kColors>;

// Loose hexes are swapped until each shows the pipes that belong in its place. Hexes that look
// alike are interchangeable.
class MoveWaterRules {
 public:
  struct Hex {
    BoardPos place;
    bool locked = false;
    HexPipes pipes{}, answer{};
  };

  MoveWaterRules() = default;
  MoveWaterRules(const MoveWaterLevel& level, Random& random);  // shuffled

  const std::vector<Hex>& Hexes() const { return _hexes; }
  bool Swap(std::size_t a, std::size_t b);  // false when one of them is locked
  bool IsSolved() const;

 private:
  Hex& HexAt(Vec2 place);
  void Lay(const MoveWaterLevel::Pipe& pipe, std::size_t color);
  void Shuffle(Random& random);

  std::vector<Hex> _hexes;
};

}  // namespace minigames
