#pragma once

#include "board/cell.h"

class MatchBoard;

// How chips fall in the part of the map that is in play.
bool HasRoomForChips(MatchBoard& board);

// Both return whether a chip has begun to fall.
bool CheckFallStraightDown(MatchBoard& board);
// Around whatever blocks the way straight down, for when nothing falls straight.
bool CheckFallDiagonal(MatchBoard& board);

// New chips enter below the border, and below whatever else closes the top of a column.
void CheckNewChip(MatchBoard& board);
// Fills what the functions above leave empty at the sides of the part in play: the last column and
// row get new chips, and chips from outside slide in. For when nothing moves.
void FillSides(MatchBoard& board);
// Keeps the map around the part in play full.
void FillEmptyCellsOutsideActiveRect(MatchBoard& board);
