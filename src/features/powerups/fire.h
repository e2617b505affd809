#pragma once

#include "features/powerups/power_ups_base.h"

// Sets a chip on fire. The fire spreads, step by step, over touching chips of its colour, crates
// and ice, and burns what it has passed. No button of the bar starts it yet.
class Fire : public PowerUpsBase {
 public:
  static constexpr float FIRE_SPREAD_SPEED = 0.4f;  // seconds for each step

  Fire(BoardPos at, MatchBoard& board);
  static bool CanGetCell(MatchBoard& board, const Cell* cell);
  static CellList GetCells(MatchBoard& board, BoardPos at);

  void Start() override;
  void Update(float seconds) override;
  void End() override;

 private:
  void Light(const CellList& cells);
  void BurnDown();  // the step that burns; the next one catches fire

  std::vector<CellList> _steps;
  std::size_t _burnt = 0;  // how many of them
};
