#pragma once

#include "engine/drawing/painter.h"

// A ring that runs over a finished picture and bends what it passes, as the blast of a bomb does.
// Lengths are shares of the picture's width, so a radius of 1.34 is out of sight from everywhere.
struct RingWave {
  Vec2 center{0.5f, 0.5f};  // shares of the picture, y up
  float radius = 0;
  float amplitude = 0.03f;  // how far it bends
};

// Draws the bent picture over the whole target. A camera shows it with
// `AddEffect(this, [this](Painter& painter, const TextureRef& picture) {
//    DrawRingWave(painter, picture, _wave);
//  })`.
void DrawRingWave(Painter& painter, const TextureRef& picture, const RingWave& wave);
