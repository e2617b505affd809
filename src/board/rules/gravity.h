#pragma once

#include "board/cell.h"

class MatchBoard;

// How chips come down. All of it happens inside the part of the map that is in play.
bool HasRoomForChips(MatchBoard& board);

// Both return whether a chip has begun to fall.
bool CheckFallStraightDown(MatchBoard& board);
// Past what blocks the way straight down, for when nothing falls straight.
bool CheckFallDiagonal(MatchBoard& board);

// New chips enter below the border, and below whatever else closes the top of a column.
void CheckNewChip(MatchBoard& board);
// What all of this leaves empty at the sides of the part in play: the last column and row get new
// chips, and chips beside it slide in. For when nothing moves any more.
void FillSides(MatchBoard& board);
// The map around the part in play is always full.
void FillEmptyCellsOutsideActiveRect(MatchBoard& board);
