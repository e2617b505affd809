#pragma once

#include "features/powerups/power_ups_base.h"

// For some seconds, the player smashes each cell that they touch.
class MorningStar : public LastingPowerUp {
 public:
  MorningStar(BoardPos at, MatchBoard& board);
  static bool CanGetCell(MatchBoard& board, const Cell* cell);
  static CellList GetCells(MatchBoard& board, BoardPos at);

  void Start() override;
  void Break() override;  // ends early, and doesn't count as used
  void End() override;
  bool OnMouseDown(Cell& cell) override;

 private:
  bool _isBroken = false;
};
