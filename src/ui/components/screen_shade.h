#pragma once

#include "engine/scene/component.h"

// Darkens the whole screen behind a window, wherever the window is. It fades in and out as the
// window slides, but never moves.
class ScreenShade : public Component {
 public:
  void Enabled() override { Cover(); }
  void LateStep(float /*seconds*/) override { Cover(); }

 private:
  void Cover();
};
