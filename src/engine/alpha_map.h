#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/math.h"

// How much each pixel of a picture file covers, for touches that must meet what is seen.
class AlphaMap {
 public:
  AlphaMap() = default;
  explicit AlphaMap(const std::string& file);

  bool Loaded() const { return _width > 0; }
  float At(Vec2 uv) const;  // 0 to 1, from the upper left corner

 private:
  int _width = 0, _height = 0;
  std::vector<std::uint8_t> _alpha;
};
