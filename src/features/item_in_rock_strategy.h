#pragma once

#include "features/feature_strategy.h"

// Runes are buried in 3 x 3 blocks of rock, and freed when all rock around them is broken.
class ItemInRockStrategy : public FeatureStrategy {
 public:
  explicit ItemInRockStrategy(bool reloaded) : _reloaded(reloaded) {}

  void OnInit(MatchBoard& board) override;
  void OnMatch(MatchBoard& board, RefreshType, BoardPos, const CellList&) override;
  void OnSetValue(MatchBoard& board, BoardValueType type, int, float value, BoardPos at) override;

 private:
  void BuryRunes(MatchBoard& board);
  void CountRunes(MatchBoard& board);
  void CheckRunes(MatchBoard& board);
  void UpdateCompass(MatchBoard& board, bool needMoveInUpdate);

  bool _reloaded;
};
