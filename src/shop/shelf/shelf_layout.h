#pragma once

#include <vector>

#include "engine/basics/math.h"

// Places the shop's slots in columns of two small ones or one treasure pack.
struct ShelfLayout {
  struct Slot {
    float width = 0;
    bool isTreasurePack = false;
  };

  explicit ShelfLayout(const std::vector<Slot>& slots);

  std::vector<Vec2> places;  // of the slots' centres, from the middle of the shelf's left edge
  float width = 0;
};
