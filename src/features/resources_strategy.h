#pragma once

#include "features/feature_strategy.h"

struct MatchBoardData;

// Chips of the five colours give what they show: gold, wood, stone, power for the power-ups and
// shields. Anything else that gives the player a resource in a level must call `PayPlayer`.
class ResourcesStrategy : public FeatureStrategy {
 public:
  void OnMatch(MatchBoard& board, RefreshType, BoardPos, const CellList& cells) override;
  void OnSetValue(MatchBoard& board, BoardValueType type, int id, float value, BoardPos) override;
};

int PayPlayer(MatchBoard& board, ResourceType resource, int amount);  // returns what is paid

// Doubled while the player has that bonus for the resource.
int Doubled(const MatchBoardData& data, ResourceType resource, int amount);
