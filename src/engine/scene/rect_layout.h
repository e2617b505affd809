#pragma once

#include <memory>

#include "engine/basics/math.h"

class Object;

// The rectangle of a user-interface element, in canvas units, y up. Its edges follow anchors,
// which are fractions of the parent's rectangle. Its pivot is at the object's position, and the
// element turns and scales around it.
struct RectLayout {
  Vec2 AnchorMin() const { return _anchorMin; }
  Vec2 AnchorMax() const { return _anchorMax; }
  Vec2 Pivot() const { return _pivot; }
  Vec2 AnchoredPosition() const { return _anchored; }  // from the anchors to the pivot
  Vec2 SizeDelta() const { return _sizeDelta; }        // size beyond that between the anchors

  void SetAnchors(Vec2 min, Vec2 max);
  void SetAnchor(Vec2 point) { SetAnchors(point, point); }
  void SetPivot(Vec2 pivot);
  void SetAnchoredPosition(Vec2 position);
  void SetSizeDelta(Vec2 delta);
  void SetSize(Vec2 size);  // whatever the anchors are
  // Anchors it to all edges of the parent, at these distances.
  void Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0);

  Vec2 Size() const;
  Rect Local() const;  // in the object's own space, so the pivot is at (0, 0)
  Vec2 Place() const;  // the object's position in its parent

 private:
  friend class Object;
  friend std::unique_ptr<Object> CloneTree(const Object& original);
  explicit RectLayout(Object& object) : _object(&object) {}
  Vec2 ParentSize() const;
  Vec2 ParentPivot() const;
  void Changed();

  Object* _object;
  Vec2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f};
  Vec2 _anchored, _sizeDelta{100, 100};
};
