#pragma once

#include "features/feature_strategy.h"

struct ResourceVein;

// Veins of gold, wood and stone in the rock. Matches right beside the rock mine them until they are
// used up.
class ResourceVeinStrategy : public FeatureStrategy {
 public:
  void OnInit(MatchBoard& board) override;
  void OnMatch(MatchBoard& board, RefreshType, BoardPos, const CellList& cells) override;
  void OnSetValue(MatchBoard& board, BoardValueType type, int, float, BoardPos at) override;

 private:
  void Mine(MatchBoard& board, ResourceVein& vein, const CellList& cells);
};
