#pragma once

#include <optional>
#include <string>
#include <vector>

#include "minigames/puzzles/grid.h"

namespace minigames {

struct InvisiblePaintingLevelData {
  // A square picture: '.' is blank, a digit is the index of a cell's colour at the end.
  std::vector<std::string> Rows;
  std::vector<Color> Colors;

  void Fields(FieldVisitor& field);
  std::string Problem() const;
  std::optional<Color> ColorAt(BoardPos cell) const;  // none outside the picture
};

// Cells are marked until they form the hidden picture. Each row and column lists its runs.
class NonogramRules {
 public:
  using Line = std::vector<BoardPos>;
  enum class LineState { NotEnough, TooMany, Correct };

  NonogramRules() = default;
  explicit NonogramRules(const InvisiblePaintingLevelData& level);

  int Size() const { return _marks.Rows(); }
  const std::vector<Line>& Lines() const { return _lines; }  // the rows, then the columns
  std::vector<int> Clues(const Line& line) const { return Runs(_picture, line); }
  BoardPos ClueDepth() const;  // the most clues of any row, and of any column
  LineState StateOf(const Line& line) const;

  bool IsMarked(BoardPos cell) const { return _marks[cell]; }
  bool IsSolved() const;  // marks that only fit the clues are not enough

  // A press marks or unmarks a cell, and a drag does the same to others in its row and column.
  void Press(BoardPos cell);
  bool DragOver(BoardPos cell);  // whether that changed it
  void EndDrag() { _dragStart.reset(); }

  static std::vector<int> Runs(const Grid<bool>& cells, const Line& line);

 private:
  Grid<bool> _picture, _marks;
  std::vector<Line> _lines;
  std::optional<BoardPos> _dragStart;
};

}  // namespace minigames
