#include "features/blocks.h"

#include <algorithm>

#include "board/match_board.h"

CellList CellsOfBlock(MatchBoard& board, BoardPos corner, BoardPos size) {
  CellList cells;
  for (int x = 0; x < size.x; ++x) {
    for (int y = 0; y < size.y; ++y) {
      if (Cell* cell = board.GetCell(corner + BoardPos{x, y})) cells.push_back(cell);
    }
  }
  return cells;
}

bool Contains(const CellList& cells, BoardPos at) {
  return std::ranges::any_of(cells, [at](const Cell* cell) { return cell->BoardPos == at; });
}

bool IsOpenFromStart(int area) {
  return area == 0 || area == MatchConsts::HIDDEN_AREA_INDEX;
}

void UpdateVisible(MatchBoard& board, Cell& cell, bool animated) {
  cell.UpdateVisible();
  board.View().VisibilityChanged(cell, animated);
}

void ShowOpened(MatchBoard& board, const CellList& cells, bool animated) {
  for (Cell* cell : cells) cell->IsOpened = true;
  board.View().Opened(cells, animated);
}
