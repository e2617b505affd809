#pragma once

#include <vector>

#include "app/events/event.h"
#include "engine/scene/component.h"
#include "services/ranking/ranking.h"

class PlayListItem;

// Ranks the player among the rivals of the current level. Rows slide when the player passes one.
class LeaderBoardList : public Component {
 public:
  void Created() override;

  void Init(int level, int maxScores);
  void Refill();
  void UpdateUserLeaderBoard(int points);  // keeps the level's best score in the player's record
  void SetNeedRepaint() { _needRepaint = true; }

 private:
  void FillRanking();
  Routine ChangePositionsDynamic();

  Ranking _ranking;
  std::vector<Ref<PlayListItem>> _scrollItems;  // from the top
  int _level = 0, _maxScores = 0;
  bool _needRepaint = false;
  RoutineHandle _change;
  EventListener _events;
};
