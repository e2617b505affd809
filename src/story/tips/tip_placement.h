#pragma once

#include <string_view>

#include "engine/basics/math.h"

// The geometry of tips and arrows. `half` is half the size of the canvas.

// The side of its target on which an arrow or a bubble is.
enum Side { kRightOf, kAbove, kLeftOf, kBelow };
Vec2 AwayFromTarget(int side);    // (0, 0) for any other number
float PointingDegrees(int side);  // for a picture that points down
// Towards the canvas's middle if the target is beyond the limits, else by the quarter it is in.
int ChooseSide(Vec2 target, Vec2 limits);

Vec2 ClampToCanvas(Vec2 point, Vec2 half, Vec2 margin);
float WideScreenMargin(Vec2 half);  // how far a screen extends beyond the design on each side

inline constexpr Vec2 kTipSize{500, 300};

struct TipPlacement {
  int side = 0;
  Vec2 arrow, body;  // relative to the tip
};
// `align` names the edge of the screen that the tip is near: "TUA_Left", "TUA_Right", "TUA_Top",
// "TUA_Bottom"; or "leftorright", "toporbottom". Otherwise the side is chosen automatically.
TipPlacement PlaceAtCoordinates(Vec2 at, std::string_view align, Vec2 half, Vec2 size = kTipSize);
TipPlacement PlaceAtObject(Vec2 at, int side, Vec2 half, Vec2 size = kTipSize);  // side < 0: any

// Moves a point inside a small target out to its edge, so that the arrow doesn't cover it.
Vec2 StepOutOf(const Rect& target, Vec2 point, int side);
// The wanted side (below 0: any), unless the screen's edge would push the bubble back onto its
// target there.
int SideWithRoom(const Rect& target, Vec2 point, int wanted, Vec2 half, Vec2 size);
