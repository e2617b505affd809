#pragma once

#include "board/strategies/board_strategy.h"

// Tells the panels around the board which chips the player's move matched, and when the board has
// come to rest.
class SignalsStrategy : public IBoardStrategy {
 public:
  void OnMatch(MatchBoard& board, RefreshType type, BoardPos lastCell,
               const CellList& cells) override;
  void OnSetValue(MatchBoard&, BoardValueType type, int, float, BoardPos) override;

 private:
  int _pendingChip = -1;  // of a large match that is reported together with the next one
};
