#pragma once

#include "board/board_view.h"

class MatchBoard;

// Obstacles, chests and veins cover many cells each, but are one thing to the player.

// All cells of a rectangle that are on the map, column by column
CellList CellsOfBlock(MatchBoard& board, BoardPos corner, BoardPos size);
bool Contains(const CellList& cells, BoardPos at);

// True for area 0 and for the hidden area, which is open too, but far from the path.
bool IsOpenFromStart(int area);

// Like the cell's own `UpdateVisible`, but also updates the view.
void UpdateVisible(MatchBoard& board, Cell& cell, bool animated = false);

// Switches the cells to their other picture: a repaired bridge, an open chest, a used-up vein.
void ShowOpened(MatchBoard& board, const CellList& cells, bool animated);
