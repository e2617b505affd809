#pragma once

#include <cstdint>
#include <vector>

#include "engine/basics/math.h"

struct Picture;

// How much each pixel of a picture covers, for touches that must meet what is seen.
class AlphaMap {
 public:
  AlphaMap() = default;
  explicit AlphaMap(const Picture& picture);

  float At(Vec2 uv) const;  // 0 to 1, from the upper left corner

 private:
  int _width = 0, _height = 0;
  std::vector<std::uint8_t> _alpha;
};
