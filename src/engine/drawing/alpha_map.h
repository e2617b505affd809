#pragma once

#include <cstdint>
#include <vector>

#include "engine/basics/math.h"

struct Picture;

// How opaque each pixel of a picture is, so that touches only hit its visible part.
class AlphaMap {
 public:
  AlphaMap() = default;
  explicit AlphaMap(const Picture& picture);

  float At(Vec2 uv) const;  // 0 to 1, from the upper left corner

 private:
  int _width = 0, _height = 0;
  std::vector<std::uint8_t> _alpha;
};
