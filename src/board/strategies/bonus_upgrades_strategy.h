#pragma once

#include "board/strategies/board_strategy.h"

// A special chip that was taken may come back when the cascade is over.
class BonusUpgradesStrategy : public IBoardStrategy {
 public:
  void OnSetValue(MatchBoard& board, BoardValueType type, int id, float, BoardPos at) override;

 private:
  Cell* _cell = nullptr;  // where the chip that was taken last comes back
  int _size = 0;          // of the match that makes such a chip
};
