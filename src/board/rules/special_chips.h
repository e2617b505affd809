#pragma once

#include "board/cell.h"

class MatchBoard;

// What amphoras and bombs take when they go off.

// Two special chips swapped into each other clear a line through the first one.
void CombineSpecialChips(MatchBoard& board, const CellList& swapped);

// Special chips among the cells go off. What they take joins the list; other special chips that
// they reach go off one after the other, a moment later.
bool BlowSpecialChips(MatchBoard& board, CellList& taken);

// The special chip goes off at the next look at the board.
void BlowBomb(MatchBoard& board, Cell& bomb);
