#pragma once

#include "engine/scene/component.h"

// Stops the level's clocks and its board, as each window of the game's flow does by being open. It
// is for what is no such window, such as the start banner and gifts. A lesson stops only the
// clocks, since the player does on the board what it asks for. Its owner has it as a member. Taking
// or releasing twice does nothing.
class TimeStopHold {
 public:
  enum class Of { Everything, Clocks };

  explicit TimeStopHold(Of what = Of::Everything) : _what(what) {}
  TimeStopHold(const TimeStopHold&) = delete;
  TimeStopHold& operator=(const TimeStopHold&) = delete;
  ~TimeStopHold() { Release(); }

  void Take();
  void Release();
  static void Refresh();  // works out `UserData::TimeStop`, which nobody else writes
  static bool IsLesson() { return _lessons > 0; }

 private:
  int& Holders() const { return _what == Of::Clocks ? _lessons : _holders; }

  static inline int _holders = 0, _lessons = 0;
  const Of _what;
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
