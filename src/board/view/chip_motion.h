#pragma once

#include "engine/basics/math.h"

// How a chip looks in its cell at one moment: where it is drawn, from the middle of the cell in
// world units, and how it is stretched.
struct ChipPose {
  Vec2 place;
  Vec2 scale{1, 1};
  float alpha = 1;
  float rotation = 0;  // degrees
  int order = 0;       // in the sorting layer
};

// A movement of a chip, which ends at rest in its cell. It takes as long as its step, if any.
struct ChipMotion {
  enum Kind { Rest, Fall, DropIn, Swap, SwapAndBack, Land, Appear, Vanish, Shove, Beckon, Carry };

  Kind kind = Rest;
  // Where the chip comes from, or for a swap where it goes, relative to the middle of the
  // cell. For `Carry`, the foot of the tornado.
  Vec2 way{};
  bool fadesIn = false;  // a chip that drops in
  float time = 0;        // negative: the delay before it starts
  float beckonsFor = 0;  // seconds

  bool Advance(float seconds);  // false when it is over
  ChipPose Pose() const;
};
