#include "app/services.h"

#include <map>

#include "engine/clock.h"

void AdsService::Start(std::function<void()> started) {
  GameClock().After(0, std::move(started));
}

Services& TheServices() {
  static Services services;
  return services;
}

namespace {

std::map<StartStep, std::function<void()>>& StartSteps() {
  static std::map<StartStep, std::function<void()>> steps;
  return steps;
}

}  // namespace

void AtStart(StartStep step, std::function<void()> call) {
  StartSteps()[step] = std::move(call);
}

void RunStartSteps() {
  for (const auto& [step, call] : StartSteps()) call();
}
