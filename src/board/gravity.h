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
// The last column and row in play get theirs when nothing moves any more.
void CheckNewChipAtSides(MatchBoard& board);
// The map around the part in play is always full.
void FillEmptyCellsOutsideActiveRect(MatchBoard& board);
