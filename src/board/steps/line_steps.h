#pragma once

#include "board/cell.h"

class MatchBoard;

// Blasts the row or column through a cell, outward from it, until something ends the line. Special
// chips on the way go off.
void BlastLine(MatchBoard& board, Cell& start, BlowLineType type, bool isLoud = true);
// Three lines side by side
void BlastTripleLine(MatchBoard& board, Cell& start, BlowLineType type);
