#pragma once

#include "engine/scene/component.h"

// Darkens the whole screen behind a window, wherever the window is: it comes and goes with the
// window's slide, but never moves.
class ScreenShade : public Component {
 public:
  void Enabled() override { Cover(); }
  void LateStep(float /*seconds*/) override { Cover(); }

 private:
  void Cover();
};
