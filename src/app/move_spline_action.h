#pragma once

#include <span>
#include <vector>

#include "app/qaction.h"
#include "engine/scene/object.h"

// A point on the smooth curve through some points; `share` runs from 0 at the first point to 1 at
// the last. The curve continues beyond its ends.
Vec2 PointOnSpline(std::span<const Vec2> points, float share);

// The same for a curve given for the way from (0, 0) to (1, 0), where y is the sideways offset as a
// fraction of the distance.
Vec2 PointOnWay(std::span<const Vec2> shape, Vec2 from, Vec2 to, float share);

// Moves an object along such a curve, in its parent's space.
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
