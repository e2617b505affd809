#pragma once

#include "data/game_enums.h"
#include "features/feature_strategy.h"

// Hands the player the power-ups of the bar, starts those that need no aim, and takes back what the
// player doesn't use.
class PowerUpStrategy : public FeatureStrategy {
 public:
  void OnInit(MatchBoard& board) override;
  void OnSetValue(MatchBoard& board, BoardValueType type, int id, float value,
                  BoardPos at) override;

 private:
  static void Click(MatchBoard& board, PowerUpType type);
};
