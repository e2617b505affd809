#pragma once

#include <string_view>

#include "engine/basics/math.h"
#include "engine/basics/ref.h"

class Object;

// The village's golden arrow, which points at one thing at a time.
class GoldenArrow {
 public:
  enum class Target { None, SlotMachine, Survey, Buildings, NextLevel };

  void PointAt(Target target);
  bool IsShown() const { return static_cast<bool>(_arrow); }  // false once the player has closed it

 private:
  void Make(const Object* at, int side);
  void ShowHint(Vec2 fromArrow, std::string_view text);

  Target _target = Target::None;
  Ref<Object> _arrow, _hintPanel;
};
