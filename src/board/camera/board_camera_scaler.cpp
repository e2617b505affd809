#include "board/camera/board_camera_scaler.h"

#include "engine/camera.h"
#include "engine/object.h"
#include "engine/platform.h"

float BoardCameraScaler::SizeFor(int screenWidth, int screenHeight) {
  constexpr float DEFAULT_CAMERA_SIZE = 4.9f, DEFAULT_RATIO = 1.6f;
  constexpr float kMore = 1.1f;  // for very wide screens and the squarest ones
  const float ratio = static_cast<float>(screenWidth) / static_cast<float>(screenHeight);
  const bool showsMore = ratio >= 2 || screenWidth * 3 == screenHeight * 4;
  return DEFAULT_CAMERA_SIZE * DEFAULT_RATIO / ratio * (showsMore ? kMore : 1);
}

void BoardCameraScaler::RescaleBoardCamera() {
  const Device& device = TheDevice();
  if (Camera* camera = Get<Camera>()) {
    camera->SetSize(SizeFor(device.screenWidth, device.screenHeight));
  }
}
