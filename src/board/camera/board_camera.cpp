#include "board/camera/board_camera.h"

#include <algorithm>
#include <cmath>

#include "board/camera/board_camera_scaler.h"

namespace {

// Rows from the middle to the edge of the screen. A row counts if most of it can be visible.
float RowsInSight(Vec2 screen) {
  constexpr float kRow = MatchConsts::CELL_SIZE / 100.0f, kMayBeHidden = 0.4f;
  return std::floor(BoardCameraScaler::SizeFor(screen.x, screen.y) / kRow + kMayBeHidden);
}

// Cells from the middle to the sides, by the screen's shape
Vec2 HalfAreaSize(Vec2 screen) {
  const float aspect = screen.x / screen.y;
  if (aspect >= 1.8f) return {11, 6};
  const Vec2 least = aspect < 1.4f ? Vec2{12, 8} : Vec2{10, 6};
  return {least.x, std::max(least.y, RowsInSight(screen))};
}

}  // namespace

BoardRect BoardCamera::CellsAround(BoardPos center, float extent) const {
  const Vec2 middle = center.ToVec2(), half = HalfAreaSize(ScreenSize()) * extent;
  return {middle.x - half.x, middle.y - half.y, middle.x + half.x, middle.y + half.y};
}
