#pragma once

#include <string>

#include "app/events/event.h"
#include "engine/scene/component.h"

class Image;

// Shows the power-up that the player holds: it follows the pointer, a cell above it, so that the
// finger doesn't hide it, or it stays on the cell that was touched. While the level stands it is
// out of sight. The glow of the dowsing rod goes with the pointer as well.
class CursorController : public Component {
 public:
  void Created() override;
  void LateStep(float seconds) override;
  void Destroyed() override;

  void SetCursorPosition(Vec2 pointer);
  void AttachToCursor(Object& object);

 private:
  void Show(const EventData& data);
  void Remove();
  void TakeTurnsWithPointer();
  void Update(const EventData& data);
  void Swing();
  void ShowRod(const EventData& data);
  void PlaceRod(bool custom);

  Ref<Object> _cursor, _dowsonRod;  // children of this object, which is what moves
  Vec2 _cursorDelta;
  bool _cursorStucked = false;
  bool _hidesPointer = false;  // on the board: it is in its place there
  EventListener _events;
};

// One of the pointers that a player could choose from.
struct CustomCursorSelector {
  std::string CursorName;
  Ref<Image> Selection, CursorSelected, CursorUnselected;
  bool _isSelected = false, _isHided = false;
};
