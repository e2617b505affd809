#include "app/services.h"

#include "engine/time/clock.h"

void AdsService::Start(std::function<void()> started) {
  GameClock().After(0, std::move(started));
}

Services& TheServices() {
  static Services services;
  return services;
}
