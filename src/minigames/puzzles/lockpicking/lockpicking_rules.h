#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/basics/random.h"
#include "minigames/puzzles/grid.h"

namespace minigames {

struct LockpickingLevelData {
  std::vector<int> Springs;  // for each row from the top: 1 when it has a tumbler

  void Fields(FieldVisitor& field) { field("Springs", Springs); }
  std::string Problem() const;
};

// Neighbouring pieces are removed in pairs, in the two colours of the target. A row that is
// emptied trips its tumbler, and the rows above it fall.
class LockpickingRules {
 public:
  static constexpr int kColumns = 5, kRows = 7, kColors = 3, kNoPiece = -1;
  using Target = std::pair<int, int>;

  LockpickingRules() = default;
  LockpickingRules(const LockpickingLevelData& level, Random& random);  // has a first move

  const Grid<int>& Pieces() const { return _pieces; }  // their colours; row 0 is the top one
  Target GetTarget() const { return _target; }
  std::optional<BoardPos> Selected() const { return _selected; }
  bool HasTumbler(int row) const { return _tumblers[static_cast<std::size_t>(row)] != 0; }
  bool IsMatch(BoardPos a, BoardPos b) const;
  bool IsMovesExists() const;
  bool IsOpen() const;

  // Selects a piece, or takes it out together with the selected one, which is then returned.
  std::optional<BoardPos> Tap(BoardPos piece);
  // Trips the tumblers of all empty rows, lets the others fall and fills up from above. Returns the
  // rows that were empty, from the top.
  std::vector<int> Settle(Random& random);
  void DrawTarget(Random& random);  // may have no match

 private:
  bool IsEmpty(int row) const;
  void CloseRow(int row, Random& random);

  Grid<int> _pieces{kColumns, kRows, kNoPiece};
  std::vector<int> _tumblers;
  Target _target;
  std::optional<BoardPos> _selected;
};

}  // namespace minigames
