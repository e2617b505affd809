#pragma once

#include <string>
#include <vector>

#include "engine/basics/random.h"
#include "minigames/puzzles/grid.h"

namespace minigames {

struct BridgeBuilderLevelData {
  std::string Columns;  // a character for each: '#' has its planks, '.' lacks them

  void Fields(FieldVisitor& field) { field("Columns", Columns); }
  std::string Problem() const;
};

// A rectangle whose four corners show the same tile gets its planks, and new tiles.
class BridgeBuilderRules {
 public:
  static constexpr int kColumns = 17, kRows = 5, kKinds = 4;
  enum class Selection { TooThin, Wrong, Match };

  BridgeBuilderRules() = default;
  BridgeBuilderRules(const BridgeBuilderLevelData& level, Random& random);

  // A rectangle is given by two opposite corners.
  static std::vector<BoardPos> CellsOf(BoardPos a, BoardPos b);
  Selection Judge(BoardPos a, BoardPos b) const;
  Selection Select(BoardPos a, BoardPos b, Random& random);  // builds a match

  const Grid<int>& Tiles() const { return _tiles; }  // their kinds; row 0 is the lowest
  bool HasPlank(BoardPos cell) const { return _planks[cell]; }
  bool IsRepaired() const;

 private:
  Grid<int> _tiles{kColumns, kRows};
  Grid<bool> _planks{kColumns, kRows};
};

}  // namespace minigames
