#pragma once

#include "app/qaction.h"
#include "board/strategies/board_strategy.h"

struct MatchBoardData;
struct UserData;

// Counts the level's goals at its start, and turns the board's last messages into its outcome.
class StatisticStrategy : public IBoardStrategy {
 public:
  void Update(MatchBoard&, float seconds) override { _worker.UpdateActions(seconds); }
  void OnSetValue(MatchBoard& board, BoardValueType type, int, float, BoardPos) override;

 private:
  void Win(MatchBoard& board);
  void RunOutOfMoves(MatchBoard& board);
  void RunOutOfMatches(MatchBoard& board);

  bool _isWon = false;
  QActionWorker _worker;
};

// What the statistics service is told about a level, as text by name
void BindStatisticToServerStats(const UserData& player, MatchBoardData& data);

bool HasAllRunes(const UserData& player);  // of the level, which is as good as won

// To a player who has run out of moves or time: opens a sale, or the window that offers more.
void OfferToGoOn(UserData& player, const MatchBoardData& data);
