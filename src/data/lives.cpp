#include "data/lives.h"

#include "app/consts.h"
#include "app/events/event_manager.h"
#include "data/player_settings.h"
#include "data/waits.h"
#include "engine/machine/platform.h"

namespace {

constexpr int MINUTES_FOR_NEW_LIFE = 30;
constexpr std::int64_t kPeriod = MINUTES_FOR_NEW_LIFE * 60 * kTicksPerSecond;

}  // namespace

void TakeLife() {
  UserData& player = Player();
  if (player.Lives <= 0) return;
  if (player.Lives-- == Consts::MAX_LIVES_COUNT) player.LivesStartCounterTime = LocalTicks();
  EventManager::OnLivesCountChangedEvent.Call();
}

int GrantDueLives(UserData& player) {
  int granted = 0;
  for (; player.Lives < Consts::MAX_LIVES_COUNT && TicksToNextLife(player) <= 0; ++granted) {
    ++player.Lives;
    player.LivesStartCounterTime += kPeriod;
  }
  return granted;
}

std::int64_t TicksToNextLife(UserData& player) {
  return kPeriod - TicksSince(player.LivesStartCounterTime);
}
