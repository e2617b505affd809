#pragma once

#include "app/events/event_manager.h"
#include "data/player_settings.h"

// A player who has none left loses nothing.
inline void TakeLife() {
  if (Player().Lives <= 0) return;
  --Player().Lives;
  EventManager::OnLivesCountChangedEvent.Call({{"sign", "-"}});
}
