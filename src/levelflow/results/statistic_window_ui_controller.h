#pragma once

#include "levelflow/results/result_windows.h"

class LeaderBoardList;

// The result of an ordinary level: stars, takings, and the moves that were left, which turn into
// points and carry the player up the ranking. Only a request with "giveMoveBonus" records a win.
class StatisticWindowUIController : public ResultWindowBase {
 public:
  void Created() override;
  void Step(float seconds) override;
  bool OpenForm(const EventData& request) override;

 private:
  void Leave() override;
  Routine ShowResults(bool giveMoveBonus);
  Wait SkippableWait(float seconds) const;
  void ShowCounts(bool isFinal);
  void CountMovesDownTo(int moves, bool isLast);
  void GiveBadgeBonus(bool giveMoveBonus);
  void AddPoints(int points, EventData how);
  void ConnectSendButton();

  Ref<LeaderBoardList> _leaderBoard;
  bool _skippedAnimation = false;
  int _movesShown = 0, _movesSincePopUp = 0;
  EventListener _events;
};
