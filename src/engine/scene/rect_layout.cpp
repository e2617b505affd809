#include "engine/scene/rect_layout.h"

#include "engine/scene/object.h"

Vec2 RectLayout::ParentSize() const {
  const Object* parent = _object->Parent();
  return parent && parent->Rect() ? parent->Rect()->Size() : Vec2{};
}

Vec2 RectLayout::ParentPivot() const {
  const Object* parent = _object->Parent();
  return parent && parent->Rect() ? parent->Rect()->_pivot : Vec2{0.5f, 0.5f};
}

Vec2 RectLayout::Size() const {
  return (_anchorMax - _anchorMin) * ParentSize() + _sizeDelta;
}

Rect RectLayout::Local() const {
  const Vec2 size = Size();
  return {-_pivot.x * size.x, -_pivot.y * size.y, size.x, size.y};
}

Vec2 RectLayout::Place() const {
  // The anchored position is relative to the point between the anchors that matches the pivot.
  const Vec2 anchor = _anchorMin + (_anchorMax - _anchorMin) * _pivot;
  return (anchor - ParentPivot()) * ParentSize() + _anchored;
}

void RectLayout::Changed() {
  _object->MarkMoved();
}

void RectLayout::SetAnchors(Vec2 min, Vec2 max) {
  _anchorMin = min;
  _anchorMax = max;
  Changed();
}

void RectLayout::SetPivot(Vec2 pivot) {
  _pivot = pivot;
  Changed();
}

void RectLayout::SetAnchoredPosition(Vec2 position) {
  _anchored = position;
  Changed();
}

void RectLayout::SetSizeDelta(Vec2 delta) {
  _sizeDelta = delta;
  Changed();
}

void RectLayout::SetSize(Vec2 size) {
  SetSizeDelta(size - (_anchorMax - _anchorMin) * ParentSize());
}

void RectLayout::Stretch(float left, float bottom, float right, float top) {
  _anchorMin = {0, 0};
  _anchorMax = {1, 1};
  _sizeDelta = {-left - right, -bottom - top};
  _anchored = {Lerp(left, -right, _pivot.x), Lerp(bottom, -top, _pivot.y)};
  Changed();
}
