#pragma once

#include "app/qaction.h"

// A step that is complete after some time.
class TimedStep : public QAction {
 public:
  explicit TimedStep(float seconds) : _endTime(seconds) {}

  void Update(float seconds) override {
    // Frames of 1/60 s don't add up to whole tenths: rounding must not cost another frame.
    constexpr float kRounding = 0.0005f;
    _time += seconds;
    if (_time + kRounding >= _endTime) SetComplete();
  }

 protected:
  float _time = 0, _endTime;
};
