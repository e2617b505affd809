#pragma once

#include <vector>

#include "engine/machine/input.h"

// Sends each frame's touches to the objects under them. Finds the topmost object of all canvases
// and pointer targets; the nearest one at or above it that handles a call receives it. *Up* goes
// to the object that got the *down*. A drag is never a click; dragging another object ends the
// press at once. Of several fingers on one object, only one drags it. *Enter* and *exit* go to
// every object that the pointer has entered or left; an object includes all below it.
class PointerDelivery {
 public:
  void Deliver(Input& input);  // once a frame, before the steps
  void LetGo(int id);          // ends the touch's press without a click
  void Clear() { _presses.clear(), _over.clear(); }

 private:
  struct Press {
    PointerEvent event;
    Ref<Object> pressed, dragged;
    bool dragging = false;
  };
  void Begin(const Touch& touch);
  void Move(Press& press, Vec2 position);
  void LetGo(Press& press);
  void End(Press& press);
  void Hover(Vec2 position, Object* under);
  bool IsDragged(const Ref<Object>& object) const;

  std::vector<Press> _presses;
  std::vector<Ref<Object>> _over;  // the object under the pointer, and its ancestors
};
PointerDelivery& ThePointer();

// The topmost object under a screen point that catches the pointer; null when there is none.
struct PointerHit {
  Object* object = nullptr;
  bool onCanvas = false;
};
PointerHit FindUnderPointer(Vec2 screen);

// Makes an object of the world touchable, inside a circle or rectangle around it. On an element
// of a canvas, limits touches to that shape. Sizes are in the object's own units.
class PointerTarget : public Component {
 public:
  void Enabled() override;
  void Disabled() override;
  void Fields(FieldVisitor& field) override;
  void SetCircle(float radius) { _radius = radius; }
  bool Contains(Vec2 world) const;

 private:
  Vec2 _size{1, 1}, _offset;
  float _radius = 0;  // above 0: a circle
};
