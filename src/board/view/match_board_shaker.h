#pragma once

#include "engine/scene/component.h"
#include "engine/time/tween.h"

// Shakes its object for a moment. A new shake replaces the current one.
class MatchBoardShaker : public Component {
 public:
  void ShakeBoard(float strength, float seconds);  // to each side, in world units

 private:
  Tween _shake;
};
