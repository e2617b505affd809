#include "board/camera/board_camera_scaler.h"

#include <cmath>

#include "board/level_board.h"
#include "board/match_board.h"
#include "engine/drawing/camera.h"
#include "engine/machine/platform.h"
#include "engine/scene/object.h"

float BoardCameraScaler::SizeFor(float width, float height) {
  constexpr float DEFAULT_CAMERA_SIZE = 4.9f, DEFAULT_RATIO = 1.6f;
  constexpr float kMore = 1.1f;  // for very wide screens and the squarest ones
  const float ratio = width / height;
  const bool showsMore = ratio >= 2 || ratio == 4.0f / 3;
  return DEFAULT_CAMERA_SIZE * DEFAULT_RATIO / ratio * (showsMore ? kMore : 1);
}

void BoardCameraScaler::RescaleBoardCamera() {
  Camera* camera = Get<Camera>();
  const Vec2 screen = TheDevice().ScreenSize();
  const float size = SizeFor(screen.x, screen.y);
  if (!camera || size == _size) return;
  camera->SetSize(_size > 0 ? camera->Size() * size / _size : size);
  _size = size;
  if (MatchBoard* board = LevelBoard()) board->CameraMovedToBoard(false);
}
