#include "hud/docks/level_clock.h"

#include <algorithm>
#include <cmath>

LevelClock::LevelClock(int whole, int saved, bool hadEnded)
    : _whole(static_cast<float>(std::max(whole, 1))) {
  constexpr float kLastMoment = 0.5f;
  _left = saved != 0 ? static_cast<float>(saved) : hadEnded ? kLastMoment : _whole;
  _share = ShareOf(_left);
}

float LevelClock::ShareOf(float seconds) const {
  return std::nearbyint(seconds / _whole * 1000) / 1000;
}

void LevelClock::Run(float seconds) {
  constexpr float kLargestStep = 0.02f;
  _left -= seconds;
  _share = std::clamp(ShareOf(_left), _share - kLargestStep, _share + kLargestStep);
}

int SecondsToSave(float left) {
  return left <= 0 ? 0 : std::max(1, static_cast<int>(std::nearbyint(left)));
}
