#pragma once

#include "app/qaction.h"
#include "board/strategies/board_strategy.h"

// Copies the running level into the player's saved level, and back when it is resumed. Both keep
// their own copies, so later changes don't reach the save.
class SaveLoadStrategy : public IBoardStrategy {
 public:
  void Update(MatchBoard&, float seconds) override { _worker.UpdateActions(seconds); }
  void OnSetValue(MatchBoard& board, BoardValueType type, int, float, BoardPos) override;

 private:
  void Save(MatchBoard& board);
  void Restore(MatchBoard& board);

  QActionWorker _worker;
};
