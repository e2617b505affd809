#pragma once

#include "features/powerups/power_ups_base.h"

// Strikes every chip of one colour, the nearest first.
class Lightning : public PowerUpsBase {
 public:
  Lightning(BoardPos at, MatchBoard& board);
  static bool CanGetCell(MatchBoard& board, const Cell* cell);
  static CellList GetCells(MatchBoard& board, BoardPos at);

  void Start() override;
  void Update(float seconds) override;
  void End() override;

 private:
  void Strike(Cell& cell);
  void Burn(Cell& cell);

  CellList _targets;
  std::size_t _struck = 0, _burnt = 0;  // how many of them
  CellList _taken;                      // chips that are removed at the end
};
