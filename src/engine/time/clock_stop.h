#pragma once

#include "engine/scene/component.h"

// Stops the game's clock while any of these is running, in whichever order they end.
class ClockStop : public Component {
 public:
  void Enabled() override {
    if (_stops++ == 0) GameClock().SetScale(0);
  }
  void Disabled() override {
    if (--_stops == 0) GameClock().SetScale(1);
  }

 private:
  static inline int _stops = 0;
};
