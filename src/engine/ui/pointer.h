#pragma once

#include <vector>

#include "engine/machine/input.h"

// Takes the touches of a frame to the objects under them. What lies on top is found over all
// canvases and pointer targets; the calls go to the nearest object at or above it that answers
// them. *Up* goes to the object that got the *down*. A drag is never a click; one that belongs to
// another object ends the press at once. Of several fingers on one object, one drags it. *Enter*
// and *exit* go to every object that the pointer has come into or left, with all below it.
class PointerDelivery {
 public:
  void Deliver(Input& input);  // once a frame, before the steps
  void LetGo(int id);          // of what the touch presses: it won't be clicked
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
  std::vector<Ref<Object>> _over;  // what lies under the pointer, and all around it
};
PointerDelivery& ThePointer();

// The topmost object under a screen point that catches the pointer; null when there is none.
struct PointerHit {
  Object* object = nullptr;
  bool onCanvas = false;
};
PointerHit FindUnderPointer(Vec2 screen);

// Lets an object of the world answer the pointer: inside a circle or a rectangle of world units
// around it. On an element of a canvas it narrows what can be touched to that shape (canvas units).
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
