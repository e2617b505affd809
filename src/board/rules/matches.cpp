/*
 * Finds runs of equal colour, sorts taken cells back into runs, and works out their points.
 * FindRuns sends one RunFinder along rows and then columns, and returns a flat list without a
 * trace of which cell belongs to which run. GroupRuns rebuilds the runs from such a list, because
 * blasts may have added cells to it in the meantime. It reads the chip types, so it has to run
 * while the chips are still in their cells.
 */
#include "board/rules/matches.h"

#include <algorithm>

namespace {

constexpr int kRunLength = 3;

bool IsColour(int chip) {
  return chip > 0 && chip <= MatchConsts::MaxChipsCount;
}

// Walks along rows and columns, and adds the cells of every run.
class RunFinder {
 public:
  RunFinder(CellGrid& cells, CellList& found) : _cells(cells), _found(found) {}

  // Needed before each row or column, or a run could continue from the end of one line into the
  // next. The old colour may stay, as it counts only when the length is above zero.
  void BeginLine() { _length = 0; }
  void Visit(BoardPos at, BoardPos back) {
    Cell* cell = _cells.Get(at);
    // Busy cells, empty cells and chips that are not colours become 0, which breaks the run.
    const int colour = CanGet(cell) && IsColour(cell->ChipType) ? cell->ChipType : 0;
    // Colours 2, 2, 2, 2 give lengths 1, 2, 3, 4, while 2, 2, 5 gives 1, 2, 1.
    _length = colour && colour == _colour && _length > 0 ? _length + 1 : colour ? 1 : 0;
    _colour = colour;
    if (_length < kRunLength) return;
    // At length 3 this cell and the two behind it are added; from length 4 on, the earlier ones
    // are in the list and only the new cell is missing. A cell in both a row and a column is found
    // twice, so the list has to refuse duplicates.
    const int added = _length == kRunLength ? kRunLength : 1;
    for (int i = 0; i < added; ++i) AddUniqueCell(_found, *_cells.Get(at + back * i));
  }

 private:
  CellGrid& _cells;
  CellList& _found;
  int _colour = 0, _length = 0;
};

using Runs = std::vector<CellList>;

// Runs among cells of one colour, along one axis: groups of neighbours on the same line.
Runs StraightRuns(const CellList& colour, int BoardPos::*line, int BoardPos::*along) {
  std::vector<int> lines;  // in the order of their first cell
  for (const Cell* cell : colour) {
    const int at = cell->BoardPos.*line;
    if (std::ranges::find(lines, at) == lines.end()) lines.push_back(at);
  }
  const auto place = [along](const Cell* cell) { return cell->BoardPos.*along; };

  Runs runs;
  // Groups of fewer than three are dropped. The list is emptied either way, ready for the next
  // group.
  const auto keep = [&runs](CellList& run) {
    if (run.size() >= kRunLength) runs.push_back(run);
    run.clear();
  };
  for (const int at : lines) {
    CellList sorted;
    std::ranges::copy_if(colour, std::back_inserter(sorted),
                         [&](const Cell* cell) { return cell->BoardPos.*line == at; });
    std::ranges::sort(sorted, {}, place);
    CellList run;
    for (Cell* cell : sorted) {
      // Places 2, 3, 4, 6 are split before 6, because 6 > 4 + 1: the first three are kept as a run
      // and 6 starts a new group.
      if (!run.empty() && place(cell) > place(run.back()) + 1) keep(run);
      run.push_back(cell);
    }
    // The last group has no gap after it to close it.
    keep(run);
  }
  return runs;
}

bool Cross(const CellList& one, const CellList& other) {
  return std::ranges::find_first_of(one, other) != one.end();
}

// A column joins the first row that crosses it, and both become one run.
void JoinCrossings(Runs& columns, Runs& rows, Runs& crossings) {
  for (CellList& column : columns) {
    const auto row =
        std::ranges::find_if(rows, [&](const CellList& run) { return Cross(column, run); });
    // A column that crosses no row stays as it is, and Append collects it later.
    if (row == rows.end()) continue;
    CellList both = std::move(column);
    for (Cell* cell : *row) AddUniqueCell(both, *cell);
    crossings.push_back(std::move(both));
    // Both parts are emptied so that Append skips them and no cell is paid for twice. An emptied
    // row can't be joined by a second column either. A column and a row of 3 that share a cell
    // become one run of 5.
    column.clear();
    row->clear();
  }
}

void Append(Runs& to, Runs&& runs) {
  for (CellList& run : runs) {
    if (!run.empty()) to.push_back(std::move(run));
  }
}

}  // namespace

bool AddUniqueCell(CellList& cells, Cell& cell) {
  if (std::ranges::find(cells, &cell) != cells.end()) return false;
  cells.push_back(&cell);
  return true;
}

CellList FindRuns(CellGrid& cells, const BoardRect& rect) {
  CellList found;
  RunFinder finder(cells, found);
  const int right = static_cast<int>(rect.right), bottom = static_cast<int>(rect.bottom);
  // The last row and column belong to the rectangle here, unlike in InnerCells.
  for (int y = rect.FirstRow(); y <= bottom; ++y) {
    finder.BeginLine();
    for (int x = rect.FirstColumn(); x <= right; ++x) finder.Visit({x, y}, {-1, 0});
  }
  for (int x = rect.FirstColumn(); x <= right; ++x) {
    finder.BeginLine();
    for (int y = rect.FirstRow(); y <= bottom; ++y) finder.Visit({x, y}, {0, -1});
  }
  return found;
}

std::vector<CellList> GroupRuns(const CellList& taken) {
  CellList free;
  std::vector<int> colours;  // in the order of their first chip
  for (Cell* cell : taken) {
    // Claim has already paid for these cells, or they are the special chips themselves.
    if (cell->ChipAttributes.Has(CellAttribute::CA_SpecialChecked)) continue;
    free.push_back(cell);
    if (std::ranges::find(colours, cell->ChipType) == colours.end()) {
      colours.push_back(cell->ChipType);
    }
  }

  Runs columns, rows, crossings;
  // Colours are handled one at a time, so that neighbours of different colours never end up in one
  // run.
  for (const int colour : colours) {
    CellList cells;
    std::ranges::copy_if(free, std::back_inserter(cells),
                         [&](const Cell* cell) { return cell->ChipType == colour; });
    Runs vertical = StraightRuns(cells, &BoardPos::x, &BoardPos::y);
    Runs horizontal = StraightRuns(cells, &BoardPos::y, &BoardPos::x);
    JoinCrossings(vertical, horizontal, crossings);
    Append(columns, std::move(vertical));
    Append(rows, std::move(horizontal));
  }
  // The result lists plain columns first, then plain rows, then crossings.
  Append(columns, std::move(rows));
  Append(columns, std::move(crossings));
  return columns;
}

int PointsForMatch(const CellList& run) {
  // A run of 5 gets the base points plus two times the extra for length. The cast keeps the
  // subtraction signed.
  int points = MatchConsts::POINTS_FOR_MATCH + (static_cast<int>(run.size()) - kRunLength) *
                                                   MatchConsts::POINTS_FOR_ADDITIONAL_MATCH_LENGTH;
  for (const Cell* cell : run) {
    if (cell->Ice == 1) points += MatchConsts::POINTS_FOR_DESTROY_COMPLETELE_ICE;
    if (cell->Ice > 1) points += MatchConsts::POINTS_FOR_CRACK_ICE;
    if (cell->IsChain()) points += MatchConsts::POINTS_FOR_DESTROY_CHAIN;
    const bool isPaidTile =
        cell->TileType == TileType::TT_Ground || cell->TileType == TileType::TT_Grass ||
        cell->TileType == TileType::TT_Sand || cell->TileType == TileType::TT_LevelTile ||
        cell->TileType == TileType::TT_ItemRock;
    // The last layer of ice or chain goes together with the tile.
    if (isPaidTile && cell->Ice < 2 && cell->Chain < 2) points += MatchConsts::POINTS_FOR_TILE;
  }
  return points;
}
