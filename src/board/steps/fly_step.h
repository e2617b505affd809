#pragma once

#include "board/cell.h"

class MatchBoard;

// Four or more matched chips fly together to the one that the player moved, and become a special
// chip there. If the player moved none of them, they only lose a layer of ice or chain.
void FlyChipsTogether(MatchBoard& board, CellList chips);

// What a match of `size` chips makes: an amphora of four, a bomb of more.
void CreateGlowingPiece(MatchBoard& board, Cell& cell, int size);
