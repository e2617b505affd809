#pragma once

#include <span>
#include <vector>

#include "app/qaction.h"
#include "engine/scene/object.h"

// A place on the smooth curve through some points; `share` runs from 0 at the first to 1 at the
// last one. Beyond its ends the curve goes on.
Vec2 PointOnSpline(std::span<const Vec2> points, float share);

// The same for a curve whose points are written for a way from (0, 0) to (1, 0), with y as the
// sideways share of the distance.
Vec2 PointOnWay(std::span<const Vec2> shape, Vec2 from, Vec2 to, float share);

// Moves an object along such a way, in its parent's space.
class MoveSplineAction : public QAction {
 public:
  MoveSplineAction(Object* object, std::vector<Vec2> shape, Vec2 from, Vec2 to, float seconds);

  void Update(float seconds) override;
  void Break() override { SetComplete(); }

 private:
  Ref<Object> _object;
  std::vector<Vec2> _shape;
  Vec2 _from, _to;
  float _fullTime, _timer = 0;
};
