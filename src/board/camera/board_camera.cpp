#include "board/camera/board_camera.h"

#include <algorithm>
#include <cmath>

namespace {

// Cells from the middle to the sides, by the screen's shape
Vec2 HalfAreaSize(Vec2 screen) {
  const float aspect = screen.x / screen.y;
  if (aspect >= 1.8f) return {11, 6};
  // The narrower the screen, the more rows it shows.
  if (aspect < 1.4f) return {12, std::max(8.0f, std::ceil(10.4f / aspect))};
  return {10, 6};
}

}  // namespace

BoardRect BoardCamera::CellsAround(BoardPos center, float extent) const {
  const Vec2 middle = center.ToVec2(), half = HalfAreaSize(ScreenSize()) * extent;
  return {middle.x - half.x, middle.y - half.y, middle.x + half.x, middle.y + half.y};
}
