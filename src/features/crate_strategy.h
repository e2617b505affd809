#pragma once

#include "features/feature_strategy.h"

// Crates hold no chip. One breaks when a chip right beside it is taken.
class CrateStrategy : public IBoardStrategy {
 public:
  void OnMatch(MatchBoard& board, RefreshType, BoardPos, const CellList& cells) override;
  void OnSetValue(MatchBoard& board, BoardValueType type, int, float, BoardPos at) override;
};
