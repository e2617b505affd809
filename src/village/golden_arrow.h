#pragma once

#include "engine/basics/ref.h"

class Object;

// The one golden arrow of a visit.
class GoldenArrow {
 public:
  enum class Target { None, SlotMachine, Survey, NextLevel };

  void PointAt(Target target);

 private:
  void Make(const Object* at, int side);
  void ShowHint();

  Target _target = Target::None;
  Ref<Object> _arrow, _hintPanel;
};
