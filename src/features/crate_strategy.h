#pragma once

#include "features/feature_strategy.h"

// A crate holds no chip. It breaks when a chip directly beside it is taken.
class CrateStrategy : public IBoardStrategy {
 public:
  void OnMatch(MatchBoard& board, RefreshType, BoardPos, const CellList& cells) override;
  void OnSetValue(MatchBoard& board, BoardValueType type, int, float, BoardPos at) override;
};
