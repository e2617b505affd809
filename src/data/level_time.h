#pragma once

#include "engine/scene/component.h"

// Stops the level's clock and its board, as each window of the game's flow does by being open. It
// is for what is no such window: the start banner, the bomb's lesson, gifts, the account's
// question. Its owner has it as a member. Taking or releasing twice does nothing.
class TimeStopHold {
 public:
  TimeStopHold() = default;
  TimeStopHold(const TimeStopHold&) = delete;
  TimeStopHold& operator=(const TimeStopHold&) = delete;
  ~TimeStopHold() { Release(); }

  void Take();
  void Release();
  static void Refresh();  // works out `UserData::TimeStop`, which nobody else writes

 private:
  static inline int _holders = 0;
  bool _isHeld = false;
};

// On the game's root object, since windows come and go without a hold.
class LevelTime : public Component {
 public:
  void Step(float) override { TimeStopHold::Refresh(); }
  // Nobody plays while another program is in front.
  void FocusChanged(bool focused) override { focused ? _away.Release() : _away.Take(); }

 private:
  TimeStopHold _away;
};
