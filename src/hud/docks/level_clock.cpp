#include "hud/docks/level_clock.h"

#include <algorithm>
#include <cmath>

LevelClock::LevelClock(int whole, int saved, bool hadEnded)
    : _whole(static_cast<float>(std::max(whole, 1))) {
  constexpr float kLastMoment = 0.5f;
  _left = saved != 0 ? static_cast<float>(saved) : hadEnded ? kLastMoment : _whole;
  _share = ShareOf(_left);  // at once: it is the meter that is saved
}

float LevelClock::ShareOf(float seconds) const {
  return std::nearbyint(seconds / _whole * 1000) / 1000;
}

void LevelClock::Run(float seconds) {
  constexpr float kLargestStep = 0.02f;
  _left -= seconds;
  _share = std::clamp(ShareOf(_left), _share - kLargestStep, _share + kLargestStep);
}

int SecondsToSave(float share, int whole) {
  if (share <= 0 || whole <= 0) return 0;
  const float seconds = std::min(share, 1.0f) * static_cast<float>(whole);
  return std::max(1, static_cast<int>(std::nearbyint(seconds)));
}
