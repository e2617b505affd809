#include "app/move_spline_action.h"

#include <algorithm>

Vec2 PointOnSpline(std::span<const Vec2> points, float share) {
  if (points.empty()) return {};
  const int last = static_cast<int>(points.size()) - 1;
  const auto point = [&](int i) {
    return points[static_cast<std::size_t>(std::clamp(i, 0, last))];
  };
  const float at = share * static_cast<float>(last);
  const int i = std::clamp(static_cast<int>(at), 0, std::max(0, last - 1));
  const float t = at - static_cast<float>(i);
  const Vec2 p0 = point(i - 1), p1 = point(i), p2 = point(i + 1), p3 = point(i + 2);
  return (p1 * 2 + (p2 - p0) * t + (p0 * 2 - p1 * 5 + p2 * 4 - p3) * (t * t) +
          (p1 * 3 - p0 - p2 * 3 + p3) * (t * t * t)) /
         2;
}

Vec2 PointOnWay(std::span<const Vec2> shape, Vec2 from, Vec2 to, float share) {
  const Vec2 point = PointOnSpline(shape, share), along = to - from;
  return from + along * point.x + Vec2{-along.y, along.x} * point.y;
}

MoveSplineAction::MoveSplineAction(Object* object, std::vector<Vec2> shape, Vec2 from, Vec2 to,
                                   float seconds)
    : _object(object), _shape(std::move(shape)), _from(from), _to(to), _fullTime(seconds) {}

void MoveSplineAction::Update(float seconds) {
  _timer += seconds;
  if (_timer >= _fullTime) SetComplete();
  const float share = IsComplete() ? 1 : _timer / _fullTime;
  if (_object) _object->SetPosition(PointOnWay(_shape, _from, _to, share));
}
