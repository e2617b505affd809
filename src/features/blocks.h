#pragma once

#include "board/board_view.h"

class MatchBoard;

// Obstacles, chests and veins each lie on many cells and are one thing to the player.

// All cells of a rectangle that are on the map, column by column
CellList CellsOfBlock(MatchBoard& board, BoardPos corner, BoardPos size);
bool Contains(const CellList& cells, BoardPos at);

// Area 0 is open from the start, and so is the hidden area, which only lies far from the path.
bool IsOpenFromStart(int area);

// The same as the cell's own, and the player sees it.
void UpdateVisible(MatchBoard& board, Cell& cell, bool animated = false);

// The cells take on their other picture: a repaired bridge, an open chest, a used-up vein.
void ShowOpened(MatchBoard& board, const CellList& cells, bool animated);
