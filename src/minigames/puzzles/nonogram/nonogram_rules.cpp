/*
 * Keeps the hidden picture and the player's marks as two grids of the same size and derives the
 * rest from them. Clues are the runs of the picture along a line, and a line's state compares them
 * with the runs of the marks. A drag copies the state of the cell where it began, so Press() has
 * to come before DragOver().
 */
#include "minigames/puzzles/nonogram/nonogram_rules.h"

#include <algorithm>
#include <numeric>

namespace minigames {
namespace {

constexpr char kBlank = '.';

int Sum(const std::vector<int>& runs) {
  return std::accumulate(runs.begin(), runs.end(), 0);
}

}  // namespace

void InvisiblePaintingLevelData::Fields(FieldVisitor& field) {
  field("Rows", Rows);
  field("Colors", Colors);
}

std::string InvisiblePaintingLevelData::Problem() const {
  bool hasPicture = false;
  for (const std::string& row : Rows) {
    // Comparing with the number of rows makes the picture square, which lets one size serve rows
    // and columns.
    if (row.size() != Rows.size()) return "its picture is not square";
    for (const char cell : row) {
      if (cell == kBlank) continue;
      if (cell < '0' || cell - '0' >= std::ssize(Colors)) return "a cell has no colour";
      hasPicture = true;
    }
  }
  return hasPicture ? "" : "its picture is empty";
}

std::optional<Color> InvisiblePaintingLevelData::ColorAt(BoardPos cell) const {
  const char digit = Rows[static_cast<std::size_t>(cell.y)][static_cast<std::size_t>(cell.x)];
  if (digit == kBlank) return std::nullopt;
  return Colors[static_cast<std::size_t>(digit - '0')];
}

NonogramRules::NonogramRules(const InvisiblePaintingLevelData& level) {
  const int size = static_cast<int>(level.Rows.size());
  _picture = _marks = {size, size};
  _lines.resize(2 * level.Rows.size());
  for (const BoardPos cell : _picture.Places()) {
    _picture[cell] = level.ColorAt(cell).has_value();
    _lines[static_cast<std::size_t>(cell.y)].push_back(cell);
    _lines[static_cast<std::size_t>(size + cell.x)].push_back(cell);
  }
}

std::vector<int> NonogramRules::Runs(const Grid<bool>& cells, const Line& line) {
  std::vector<int> runs;
  bool isInRun = false;
  for (const BoardPos cell : line) {
    // A run opens at its first set cell and then grows: set, set, blank, set gives {2, 1}. A line
    // with nothing set gives an empty list, not a zero.
    if (cells[cell] && !isInRun) runs.push_back(0);
    isInRun = cells[cell];
    if (isInRun) ++runs.back();
  }
  return runs;
}

BoardPos NonogramRules::ClueDepth() const {
  BoardPos depth;
  for (int i = 0; i < std::ssize(_lines); ++i) {
    // The clues of rows stand to the left and take up columns, so they count towards x.
    int& most = i < Size() ? depth.x : depth.y;
    most = std::max(most, static_cast<int>(Clues(_lines[static_cast<std::size_t>(i)]).size()));
  }
  return depth;
}

NonogramRules::LineState NonogramRules::StateOf(const Line& line) const {
  const std::vector<int> marked = Runs(_marks, line), clues = Clues(line);
  if (marked == clues) return LineState::Correct;
  // Only the totals count here. For clues {2, 1}, three marks in a row give {3}, which is
  // NotEnough; a fourth mark makes it TooMany.
  return Sum(marked) > Sum(clues) ? LineState::TooMany : LineState::NotEnough;
}

bool NonogramRules::IsSolved() const {
  return std::ranges::all_of(_marks.Places(),
                             [this](BoardPos cell) { return _marks[cell] == _picture[cell]; });
}

void NonogramRules::Press(BoardPos cell) {
  _marks[cell] = !_marks[cell];
  _dragStart = cell;
}

bool NonogramRules::DragOver(BoardPos cell) {
  if (!_dragStart || (cell.x != _dragStart->x && cell.y != _dragStart->y)) return false;
  // Press() has already toggled this cell, so the drag spreads its new state: it erases if the
  // press erased.
  const bool paint = _marks[*_dragStart];
  return std::exchange(_marks[cell], paint) != paint;
}

}  // namespace minigames
