#pragma once

#include "board/cell.h"

class MatchBoard;

// What amphoras and bombs take when they go off.

// Two special chips swapped into each other clear a line through the first one.
void CombineSpecialChips(MatchBoard& board, const CellList& swapped);

// Sets off the special chips among the cells, and adds what they take to the list. Other special
// chips that they reach go off one after the other, a moment later.
bool BlowSpecialChips(MatchBoard& board, CellList& taken);

// The special chip goes off at the next refresh.
void BlowBomb(MatchBoard& board, Cell& bomb);
