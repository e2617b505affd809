#include "hud/docks/lives_clock.h"

#include <algorithm>

#include "app/consts.h"
#include "data/user_data.h"
#include "engine/machine/platform.h"

namespace {

constexpr int MINUTES_FOR_NEW_LIFE = 30;
constexpr std::int64_t kPeriod = MINUTES_FOR_NEW_LIFE * 60 * kTicksPerSecond;

}  // namespace

void CatchUpLives(UserData& player, std::int64_t now) {
  const std::int64_t periods = (now - player.LivesStartCounterTime) / kPeriod;
  const int missing = Consts::MAX_LIVES_COUNT - player.Lives;
  if (missing <= 0 || periods <= 0) return;
  player.Lives += static_cast<int>(std::min<std::int64_t>(periods, missing));
  if (periods < missing) player.LivesStartCounterTime += periods * kPeriod;
}

bool GrantDueLife(UserData& player, std::int64_t now) {
  if (player.Lives >= Consts::MAX_LIVES_COUNT) return false;
  if (TicksToNextLife(player, now) >= kTicksPerSecond) return false;
  ++player.Lives;
  player.LivesStartCounterTime = now;
  return true;
}

std::int64_t TicksToNextLife(const UserData& player, std::int64_t now) {
  return player.LivesStartCounterTime + kPeriod - now;
}

void OnLifeTaken(UserData& player, std::int64_t now) {
  if (player.Lives + 1 == Consts::MAX_LIVES_COUNT) player.LivesStartCounterTime = now;
}
