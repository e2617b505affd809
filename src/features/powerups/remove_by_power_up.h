#pragma once

#include "board/cell.h"

class MatchBoard;

// How a power-up takes cells off the board.
struct PowerUpRemoval {
  int points = 0;             // for each cell
  bool takesGround = true;    // under chips that nothing holds
  bool breaksAllIce = false;  // instead of one layer
  bool showsEffect = false;   // chips fade like those of a match
  bool checksCrates = false;  // hits crates beside the cells a second time
  float emptyTime = 0.01f;    // until chips may fall into the cells
};

// Takes the cells at once, notifies every strategy and lets the board fill up again.
void RemoveByPowerUp(MatchBoard& board, CellList cells, const PowerUpRemoval& how);
