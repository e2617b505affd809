#pragma once

#include <string_view>

#include "engine/basics/math.h"

// The geometry of tips and arrows. `half` is half the size of the canvas.

// On which side of its target something lies that points at it.
enum Side { kRightOf, kAbove, kLeftOf, kBelow };
Vec2 AwayFromTarget(int side);    // (0, 0) for anything else
float PointingDegrees(int side);  // of a picture that points down
// Towards the canvas's middle for a target beyond the limits, else by its quarter.
int ChooseSide(Vec2 target, Vec2 limits);

Vec2 ClampToCanvas(Vec2 point, Vec2 half, Vec2 margin);
float WideScreenMargin(Vec2 half);  // what a screen has on each side beyond the design's shape

inline constexpr Vec2 kTipSize{500, 300};

struct TipPlacement {
  int side = 0;
  Vec2 arrow, body;  // from the tip's place
};
// `align` names the edge of the screen that the tip is near: "TUA_Left", "TUA_Right", "TUA_Top",
// "TUA_Bottom"; or "leftorright", "toporbottom"; anything else leaves the choice.
TipPlacement PlaceAtCoordinates(Vec2 at, std::string_view align, Vec2 half, Vec2 size = kTipSize);
TipPlacement PlaceAtObject(Vec2 at, int side, Vec2 half, Vec2 size = kTipSize);  // side < 0: any

// A point inside a small target moves out to its edge, so that the arrow doesn't cover it.
Vec2 StepOutOf(const Rect& target, Vec2 point, int side);
// The wanted side (below 0: any), unless the screen's edge would push the bubble back onto its
// target there.
int SideWithRoom(const Rect& target, Vec2 point, int wanted, Vec2 half, Vec2 size);
