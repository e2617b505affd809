#pragma once

#include <functional>

#include "engine/machine/platform.h"
#include "engine/time/clock.h"

// While it exists, the device's calendar starts on a morning outside every season and runs with the
// game's clock, so that a test gives the same result on any day and any machine.
class TestCalendar {
 public:
  static constexpr CalendarDate kFirstDay{.year = 2027, .month = 3, .day = 1, .hour = 10};

  TestCalendar() : TestCalendar([] { return GameClock().UnscaledTime(); }) {}
  explicit TestCalendar(const std::function<double()>& secondsPlayed) {
    TheWallClock().local = TheWallClock().universal = [secondsPlayed] {
      return TicksOf(kFirstDay) + static_cast<std::int64_t>(secondsPlayed() * kTicksPerSecond);
    };
  }
  TestCalendar(const TestCalendar&) = delete;
  TestCalendar& operator=(const TestCalendar&) = delete;
  ~TestCalendar() { TheWallClock() = _before; }

 private:
  WallClock _before = TheWallClock();
};
