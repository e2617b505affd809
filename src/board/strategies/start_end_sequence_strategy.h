#pragma once

#include "app/qaction.h"
#include "board/strategies/board_strategy.h"

// A new level begins with an empty field: its chips fall in after a moment, and then play begins.
class StartEndSequenceStrategy : public IBoardStrategy {
 public:
  // `reloaded`: the player has been here before and need not wait.
  explicit StartEndSequenceStrategy(bool reloaded) : _reloaded(reloaded) {}

  void OnInit(MatchBoard& board) override;
  void Update(MatchBoard&, float seconds) override { _worker.UpdateActions(seconds); }
  void OnSetValue(MatchBoard& board, BoardValueType type, int, float, BoardPos) override;

 private:
  bool _reloaded;
  QActionWorker _worker;
};
