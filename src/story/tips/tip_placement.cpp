#include "story/tips/tip_placement.h"

#include <algorithm>
#include <array>

#include "app/ui_consts.h"

namespace {

constexpr Vec2 kArrowSize{75, 83};
constexpr float kGap = 24;           // between arrow and bubble
constexpr float kObjectOffset = 30;  // between an object and the arrow's middle
constexpr Vec2 kHalfDesign{UIConsts::DESIGN_RESOLUTION.x / 2, UIConsts::DESIGN_RESOLUTION.y / 2};

int SideOfAlign(std::string_view align, Vec2 at) {
  if (align == "TUA_Right") return kRightOf;
  if (align == "TUA_Bottom") return kAbove;
  if (align == "TUA_Left") return kLeftOf;
  if (align == "TUA_Top") return kBelow;
  if (align == "leftorright") return at.x >= 0 ? kLeftOf : kRightOf;
  if (align == "toporbottom") return at.y >= 0 ? kBelow : kAbove;
  return ChooseSide(at, kHalfDesign - kTipSize);
}

// The nearer the target is to an edge, the further the bubble moves sideways away from it.
Vec2 BodyBeside(int side, Vec2 fromCorner, Vec2 half, float leastShare, Vec2 size) {
  const auto slide = [leastShare](float at, float halfCanvas, float length) {
    return length * (0.5f - std::clamp(at / (2 * halfCanvas), leastShare, 1 - leastShare));
  };
  const Vec2 away = AwayFromTarget(side);
  const Vec2 body = away * ((kArrowSize + size) / 2 + Vec2{kGap, kGap});
  if (away.x != 0) return {body.x, slide(fromCorner.y, half.y, size.y)};
  if (away.y != 0) return {slide(fromCorner.x, half.x, size.x), body.y};
  return {};
}

}  // namespace

Vec2 AwayFromTarget(int side) {
  constexpr Vec2 kAway[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
  return side >= kRightOf && side <= kBelow ? kAway[side] : Vec2{};
}

float PointingDegrees(int side) {
  return static_cast<float>(side - kAbove) * 90;
}

int ChooseSide(Vec2 target, Vec2 limits) {
  if (target.y > limits.y) return kBelow;
  if (target.y < -limits.y) return kAbove;
  if (target.x > limits.x) return kLeftOf;
  if (target.x < -limits.x) return kRightOf;
  if (target.x > 0) return target.y > 0 ? kLeftOf : kAbove;
  return target.y > 0 ? kBelow : kRightOf;
}

Vec2 ClampToCanvas(Vec2 point, Vec2 half, Vec2 margin) {
  const Vec2 most{std::max(0.0f, half.x - margin.x), std::max(0.0f, half.y - margin.y)};
  return {std::clamp(point.x, -most.x, most.x), std::clamp(point.y, -most.y, most.y)};
}

float WideScreenMargin(Vec2 half) {
  return std::max(0.0f, half.x / half.y * kHalfDesign.y - kHalfDesign.x);
}

TipPlacement PlaceAtCoordinates(Vec2 at, std::string_view align, Vec2 half, Vec2 size) {
  const int side = SideOfAlign(align, at);
  return {side, {}, BodyBeside(side, at + kHalfDesign, half, 0.2f, size)};
}

TipPlacement PlaceAtObject(Vec2 at, int side, Vec2 half, Vec2 size) {
  if (side < 0) side = ChooseSide(at, half - kTipSize);
  const Vec2 arrow = AwayFromTarget(side) * kObjectOffset;
  return {side, arrow, arrow + BodyBeside(side, at + half, half, 0.1f, size)};
}

Vec2 StepOutOf(const Rect& target, Vec2 point, int side) {
  constexpr float kFarthest = 220;
  if (!target.Contains(point)) return point;
  const Vec2 away = AwayFromTarget(side);
  const Vec2 toEdge = (target.Center() + away * (target.Size() / 2) - point) * away * away;
  return toEdge.Length() <= kFarthest ? point + toEdge : point;
}

int SideWithRoom(const Rect& target, Vec2 point, int wanted, Vec2 half, Vec2 size) {
  if (wanted < 0) wanted = ChooseSide(point, half - kTipSize);
  for (const int side : std::array<int, 5>{wanted, kBelow, kAbove, kLeftOf, kRightOf}) {
    const Vec2 at = StepOutOf(target, point, side);
    const Vec2 body = at + PlaceAtObject(at, side, half, size).body;
    const Vec2 pushedBack = (ClampToCanvas(body, half, size / 2) - body) * AwayFromTarget(side);
    if (pushedBack.Length() <= kGap) return side;
  }
  return wanted;
}
