/*
 * Checks that setting the calendar back after a wait has begun neither ends the wait nor lengthens
 * it.
 */
#include "tests/game/waits.h"

#include "tests/game/whole_game.h"

namespace {

using Waits = WholeGameTest;

TEST_F(Waits, AreNotProlongedWhenTheCalendarIsPutBack) {
  constexpr double kSecond = 1.0 / 3600;
  for (const PlayerWait& wait : kPlayerWaits) {
    for (const double hoursBack : {1, 24000}) {
      Settings().ResetSettings();
      MoveCalendar(hoursBack);
      wait.begin();
      MoveCalendar(-hoursBack);
      EXPECT_FALSE(wait.isOver()) << wait.name;
      // For the half-hour life this stops 29:59 after the calendar was put back, and the next move
      // reaches 30:01.
      MoveCalendar(wait.hours - kSecond);
      EXPECT_FALSE(wait.isOver()) << wait.name;
      MoveCalendar(2 * kSecond);
      EXPECT_TRUE(wait.isOver()) << wait.name;
    }
  }
}

}  // namespace
