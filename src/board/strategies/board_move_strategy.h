#pragma once

#include "board/strategies/board_strategy.h"

// Asks the camera to follow the player's matches.
class BoardMoveStrategy : public IBoardStrategy {
 public:
  void OnMatch(MatchBoard& board, RefreshType type, BoardPos lastCell,
               const CellList& cells) override;
  void OnSetValue(MatchBoard& board, BoardValueType type, int, float, BoardPos at) override;
};
