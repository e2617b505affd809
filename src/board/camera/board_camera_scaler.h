#pragma once

#include "engine/scene/component.h"

// Sets how much of the board a camera shows, by the screen's shape. It keeps to that when the
// window changes, and leaves the camera's own zoom alone.
class BoardCameraScaler : public Component {
 public:
  void Created() override { RescaleBoardCamera(); }
  void LateStep(float) override { RescaleBoardCamera(); }

  static float SizeFor(float width, float height);  // half the height, in world units
  static float SizeForScreen();

 private:
  void RescaleBoardCamera();

  float _size = 0;  // that the camera was last scaled to
};
