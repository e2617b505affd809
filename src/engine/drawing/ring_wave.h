#pragma once

#include "engine/drawing/painter.h"

// A ring that runs over a finished picture and distorts it, like a bomb's blast. Lengths are
// fractions of the picture's width; from a radius of 1.34 on, the ring is always out of sight.
struct RingWave {
  Vec2 center{0.5f, 0.5f};  // fractions of the picture, y up
  float radius = 0;
  float amplitude = 0.03f;  // how far it shifts the picture
};

// Draws the distorted picture over the whole target. To show it, add it to a camera:
// `AddEffect(this, [this](Painter& painter, const TextureRef& picture) {
//    DrawRingWave(painter, picture, _wave);
//  })`.
void DrawRingWave(Painter& painter, const TextureRef& picture, const RingWave& wave);
