#pragma once

#include "features/powerups/power_ups_base.h"

// Falls onto a cell and blows up the square around it.
class Bomb : public PowerUpsBase {
 public:
  Bomb(BoardPos at, MatchBoard& board);
  static bool CanGetCell(MatchBoard& board, const Cell* cell);
  static CellList GetCells(MatchBoard& board, BoardPos at);

  void Start() override;
  void End() override;
};
