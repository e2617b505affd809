#pragma once

#include <functional>
#include <string>

#include "engine/scene/component.h"
#include "engine/time/tween.h"

// Counts the number on a Label towards its target. A new target counts on from the shown number.
class CountingLabel : public Component {
 public:
  void Fields(FieldVisitor& field) override;

  void Set(int value);  // at once
  void CountTo(int target, std::function<void()> arrived = {});
  void Finish() { _count.Cancel(Tween::Ending::Complete); }

  int Shown() const { return _shown; }
  int Target() const { return _target; }
  bool IsCounting() const { return _count.IsRunning(); }

  float Speed = 0.025f;                    // seconds for each unit
  float Longest = 3;                       // seconds; 0: as long as it takes
  std::function<std::string(int)> Format;  // where the bare number won't do
  std::function<void(int shown)> OnStep;

 private:
  void Show(int value);

  int _shown = 0, _target = 0;
  Tween _count;
};
