#pragma once

#include <string>

#include "app/events/event.h"
#include "engine/scene/component.h"

class Image;

// Shows the power-up that the player holds. It follows the pointer, a cell above it, so that the
// finger doesn't hide it, or it stays on the cell that was touched. It is hidden while the level
// is paused. The dowsing rod's glow also follows the pointer.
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

  Ref<Object> _cursor, _dowsonRod;  // children of this object, which follows the pointer
  Vec2 _cursorDelta;
  bool _cursorStucked = false;
  bool _hidesPointer = false;  // over the board, where the power-up replaces it
  EventListener _events;
};

// One of the pointers that a player could choose from.
struct CustomCursorSelector {
  std::string CursorName;
  Ref<Image> Selection, CursorSelected, CursorUnselected;
  bool _isSelected = false, _isHided = false;
};
