#pragma once

#include "board/cell.h"

class MatchBoard;

// What the player has seen of the level's map. Whatever comes into play shows on the overview map
// from then on.
class BoardExploration {
 public:
  explicit BoardExploration(MatchBoard& board) : _board(board) {}

  void CountCells();
  // Discovers the part that is in play. On the way to an obstacle only obstacles show.
  void SetCellsVisibleOnMap(bool obstacle);
  void OpenEntireMap();
  void MapOpened();  // works out the share that is explored

  bool entiremap = false;  // the level's bonus goal is to see all of it

 private:
  void DiscoverCell(Cell& cell, bool obstacle);
  void DiscoverHiddenArea(Cell& cell);
  void DiscoverParts(Cell& cell);
  // Puts a part that the cell has on the overview map.
  void Show(Cell& cell, CellPart part, bool counts = true);

  MatchBoard& _board;
  int _allLevelCells = 0;  // cells that count
  int _hiddenAreaCells = 0;
  bool _seesRune = false;
};
