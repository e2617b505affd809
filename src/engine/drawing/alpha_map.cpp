/*
 * Samples a picture's alpha on a coarser grid and answers lookups by uv from that grid.
 */
#include "engine/drawing/alpha_map.h"

#include "engine/drawing/painter.h"

AlphaMap::AlphaMap(const Picture& picture) {
  // A 1200 by 300 picture gets step 3 and a map of 400 by 100. The sizes round up to match the
  // loops below.
  const int step = 1 + std::max(picture.width, picture.height) / 600;  // still finer than a finger
  _width = (picture.width + step - 1) / step;
  _height = (picture.height + step - 1) / step;
  _alpha.reserve(static_cast<std::size_t>(_width * _height));
  for (int y = 0; y < picture.height; y += step) {
    const std::uint32_t* row = &picture.rgba[y * picture.width];
    for (int x = 0; x < picture.width; x += step) _alpha.push_back(std::uint8_t(row[x] >> 24));
  }
  if (!_alpha.empty()) return;
  _width = _height = 1;  // a broken file, already logged: touches hit it anywhere
  _alpha = {255};
}

float AlphaMap::At(Vec2 uv) const {
  // Clamped because a uv of 1 would land one past the last column.
  const int x = std::clamp(static_cast<int>(uv.x * static_cast<float>(_width)), 0, _width - 1);
  const int y = std::clamp(static_cast<int>(uv.y * static_cast<float>(_height)), 0, _height - 1);
  return static_cast<float>(_alpha[static_cast<std::size_t>(y * _width + x)]) / 255;
}
