/*
 * Gives a level 9999 moves and clears the time-ended flag. A running level gets them on its live
 * board, with events to tell the rest of the game; otherwise they go into the saved board and no
 * event is raised.
 */
#include "shop/offers/endless_moves.h"

#include "app/events/event_manager.h"
#include "board/match_board_data.h"
#include "data/level_in_play.h"
#include "data/player_settings.h"

namespace {

constexpr int kEndless = 9999;

}  // namespace

void GoOnWithEndlessMoves(MatchBoardData& level) {
  // Set before the events are raised, so that listeners read the new count.
  level.MoveCount = kEndless;
  Player().TimeEnded = false;
  EventManager::OnChangeMovesEvent.Call();
  EventManager::OnEventFromResurrectWindowEvent.Call({{"command", "resurrect"}});
}

void GrantEndlessMoves() {
  UserData& player = Player();
  if (TheLevelInPlay().IsRunning()) {
    player.MatchBoardData()->SuperSaleInfiniteMoves = true;
    GoOnWithEndlessMoves(*player.MatchBoardData());
    return EventManager::OnFreezerTimerUpdateNeeded.Call();
  }
  MatchBoardSaveData& saved = player.SavedActiveLevelData.BoardData;
  saved.SuperSaleInfiniteMoves = true;
  saved.MoveCount = kEndless;
  player.TimeEnded = false;
}
