#pragma once

#include "engine/scene/component.h"

// Pauses the level's board and clocks, as any open window does, for things that aren't windows:
// the start banner, gifts. A lesson stops only the clocks, since the player acts on the board.
// Taking or releasing twice does nothing.
class TimeStopHold {
 public:
  enum class Of { Everything, Clocks };

  explicit TimeStopHold(Of what = Of::Everything) : _what(what) {}
  TimeStopHold(const TimeStopHold&) = delete;
  TimeStopHold& operator=(const TimeStopHold&) = delete;
  ~TimeStopHold() { Release(); }

  void Take();
  void Release();
  static void Refresh();  // updates `UserData::TimeStop`, which nothing else changes
  static bool IsLesson() { return _lessons > 0; }

 private:
  int& Holders() const { return _what == Of::Clocks ? _lessons : _holders; }

  static inline int _holders = 0, _lessons = 0;
  const Of _what;
  bool _isHeld = false;
};

// On the game's root object. Checks every frame, since windows open and close without a hold.
class LevelTime : public Component {
 public:
  void Step(float) override { TimeStopHold::Refresh(); }
  // Nobody plays while another program is in front.
  void FocusChanged(bool focused) override { focused ? _away.Release() : _away.Take(); }

 private:
  TimeStopHold _away;
};
