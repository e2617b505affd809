#pragma once

#include <string>

// What a window holds while it is open, as a member of it: let go at the latest when the window is
// destroyed. Taking or releasing twice does nothing.

// Stops the level's clock and its board. Time goes on when the last hold is released.
class TimeStopHold {
 public:
  TimeStopHold() = default;
  TimeStopHold(const TimeStopHold&) = delete;
  TimeStopHold& operator=(const TimeStopHold&) = delete;
  ~TimeStopHold() { Release(); }

  void Take();
  void Release();

 private:
  static inline int _holders = 0;
  bool _isHeld = false;
};

// A place in the flow's list of what is open on the screen.
class PopUpHold {
 public:
  PopUpHold() = default;
  PopUpHold(const PopUpHold&) = delete;
  PopUpHold& operator=(const PopUpHold&) = delete;
  ~PopUpHold() { Release(); }

  void Take(std::string name);
  void Release();

 private:
  std::string _name;
};
