#pragma once

#include "engine/basics/math.h"

// How a chip looks in its cell at one moment: where it is drawn, from the middle of the cell in
// world units, and how it is stretched.
struct ChipPose {
  Vec2 place;
  Vec2 scale{1, 1};
  float alpha = 1;
  float rotation = 0;  // degrees
  int order = 0;       // among what is drawn at the same place
};

// A movement of a chip, which ends at rest in its cell. It takes as long as the rules take for it.
struct ChipMotion {
  enum Kind { Rest, Fall, DropIn, Swap, SwapAndBack, Land, Appear, Vanish, Shove, Beckon, Carry };

  Kind kind = Rest;
  // Where it comes from, or for a swap where it goes, from the middle of the cell. A chip that a
  // tornado carries off comes from its foot.
  Vec2 way{};
  bool fadesIn = false;  // a chip that drops in
  float time = 0;        // negative: it waits until then
  float beckonsFor = 0;  // seconds

  bool Advance(float seconds);  // false when it is over
  ChipPose Pose() const;
};
