#include "data/level_time.h"

#include <utility>

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/player_settings.h"

void TimeStopHold::Take() {
  if (!std::exchange(_isHeld, true)) ++Holders();
  Refresh();
}

void TimeStopHold::Release() {
  if (!std::exchange(_isHeld, false)) return;
  --Holders();
  Refresh();
}

void TimeStopHold::Refresh() {
  const GameManager* game = GameManager::Instance();
  const bool hasWindow = game && game->IsInitialized() && GameManager::Flow().IsSomeWindow();
  Player().TimeStop = _holders > 0 || hasWindow;
}
