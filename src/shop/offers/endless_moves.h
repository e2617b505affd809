#pragma once

#include "app/events/event_manager.h"
#include "board/match_board_data.h"
#include "data/player_settings.h"

// A level that has run out of moves or time goes on, and won't run out again.
inline void GoOnWithEndlessMoves(MatchBoardData& level) {
  level.MoveCount = 9999;
  Player().TimeEnded = false;
  EventManager::OnChangeMovesEvent.Call();
  EventManager::OnEventFromResurrectWindowEvent.Call({{"command", "resurrect"}});
}
