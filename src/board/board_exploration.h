#pragma once

#include "board/cell.h"

class MatchBoard;

// The part of the level's map that the player has seen. Cells that have been in play stay on the
// overview map.
class BoardExploration {
 public:
  explicit BoardExploration(MatchBoard& board) : _board(board) {}

  void CountCells();
  // Discovers the part in play; with `obstacle`, only obstacles, since the camera moves to one.
  void SetCellsVisibleOnMap(bool obstacle);
  void OpenEntireMap();
  void MapOpened();  // updates the explored percentage

  bool entiremap = false;  // the level's bonus goal is to explore all of it

 private:
  void DiscoverCell(Cell& cell, bool obstacle);
  void DiscoverHiddenArea(Cell& cell);
  void DiscoverParts(Cell& cell);
  // Puts the part on the overview map if the cell has it.
  void Show(Cell& cell, CellPart part, bool counts = true);

  MatchBoard& _board;
  int _allLevelCells = 0;  // cells that count for the percentage
  int _hiddenAreaCells = 0;
  bool _seesRune = false;
};
