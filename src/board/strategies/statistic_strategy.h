#pragma once

#include "app/qaction.h"
#include "board/strategies/board_strategy.h"

struct MatchBoardData;
struct UserData;

// Counts the level's goals when it begins, and handles the messages that end it.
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

// Fills `SessionData`, the values about a level for the statistics service.
void BindStatisticToServerStats(const UserData& player, MatchBoardData& data);

bool HasAllRunes(const UserData& player);  // of the level, which is as good as won

// For a player who has run out of moves or time: opens a sale, or the window that offers more.
void OfferToGoOn(UserData& player, const MatchBoardData& data);
