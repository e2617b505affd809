#pragma once

#include "engine/component.h"

// Sets how much of the board a camera shows, by the screen's shape.
class BoardCameraScaler : public Component {
 public:
  void Created() override { RescaleBoardCamera(); }
  void RescaleBoardCamera();

  static float SizeFor(int screenWidth, int screenHeight);  // half the height, in world units
};
