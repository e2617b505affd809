#pragma once

#include "features/powerups/power_ups_base.h"

// Draws in the chips around a cell and carries them off.
class Tornado : public PowerUpsBase {
 public:
  static constexpr float kReach = 2.5f;  // cells

  Tornado(BoardPos at, MatchBoard& board);
  static CellList GetCells(MatchBoard& board, BoardPos at);

  void Start() override;
  void Update(float seconds) override;
  void End() override;

 private:
  void SetOffSpecialChips(const CellList& found);
  void Catch(Cell& cell);

  CellList _cells;          // the nearest first
  std::size_t _caught = 0;  // how many of them
};
