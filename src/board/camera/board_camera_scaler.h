#pragma once

#include "engine/scene/component.h"

// Sets how much of the board a camera shows, depending on the screen's shape. Adapts when the
// window is resized, and keeps the camera's own zoom.
class BoardCameraScaler : public Component {
 public:
  void Created() override { RescaleBoardCamera(); }
  void LateStep(float) override { RescaleBoardCamera(); }

  float Size() const { return _size; }              // of a camera that isn't zoomed out
  static float SizeFor(float width, float height);  // half the height, in world units

 private:
  void RescaleBoardCamera();

  float _size = 0;
};
