#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"

// Shows the power-up that the player holds: it follows the pointer, a cell above it, so that the
// finger doesn't hide it, or it stays on the cell that was touched.
class CursorController : public Component {
 public:
  void Created() override;
  void LateStep(float seconds) override;
  void Destroyed() override;

 private:
  void Show(const EventData& data);
  void Remove();
  void Update(const EventData& data);
  void Swing();

  Ref<Object> _cursor;  // a child of this object, which is what moves
  bool _cursorStucked = false;
  EventListener _events;
};
