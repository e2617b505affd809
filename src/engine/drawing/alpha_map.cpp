#include "engine/drawing/alpha_map.h"

#include "engine/drawing/painter.h"

AlphaMap::AlphaMap(const Picture& picture) : _width(picture.width), _height(picture.height) {
  _alpha.reserve(picture.rgba.size());
  for (const std::uint32_t pixel : picture.rgba) {
    _alpha.push_back(static_cast<std::uint8_t>(pixel >> 24));
  }
  if (!_alpha.empty()) return;
  _width = _height = 1;  // a broken file, which has been logged: it can be hit all over
  _alpha = {255};
}

float AlphaMap::At(Vec2 uv) const {
  const int x = std::clamp(static_cast<int>(uv.x * static_cast<float>(_width)), 0, _width - 1);
  const int y = std::clamp(static_cast<int>(uv.y * static_cast<float>(_height)), 0, _height - 1);
  return static_cast<float>(_alpha[static_cast<std::size_t>(y * _width + x)]) / 255;
}
