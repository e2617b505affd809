#pragma once

#include <algorithm>
#include <cmath>

#include "board/camera/board_camera.h"

// Whether a panel hides this point: the bar of the power-ups with its neighbours along the lower
// edge, or the map in its corner.
inline bool IsBehindPanels(Vec2 at, Vec2 screen) {
  const float left = at.x / screen.y, bottom = at.y / screen.y;
  return bottom < 0.145f || (left < 0.28f && bottom > 0.74f);
}

// Whether the panels around the board leave a point of the screen free, so that a chip can be
// seen and touched there. They grow with the screen's height.
inline bool IsClearOfPanels(Vec2 at, Vec2 screen) {
  const float left = at.x / screen.y, right = (screen.x - at.x) / screen.y;
  const float bottom = at.y / screen.y, top = 1 - bottom;
  const bool isInCorner = std::min(left, right) < 0.28f && top < 0.26f;
  const bool isUnderScore = std::abs(left - right) < 0.46f && top < 0.165f;
  return left > 0.16f && right > 0.19f && bottom > 0.145f && top > 0.092f && !isInCorner &&
         !isUnderScore;
}

// Distances from the edges of the screen, in units of the level's canvas
struct Margins {
  float left, right, top, bottom;
};
inline bool IsClearOfPanels(const BoardCamera& camera, Vec2 world, const Margins& free) {
  const Vec2 corner = camera.WorldToCanvas(camera.ScreenToWorld({}));
  const Vec2 at = camera.WorldToCanvas(world);
  return at.x >= corner.x + free.left && at.x <= -corner.x - free.right &&
         at.y >= corner.y + free.bottom && at.y <= -corner.y - free.top;
}
