#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"

class Button;
class MatchBoard;

bool IsFirstAreaClean(MatchBoard& board);  // of level 19

// Level 19 teaches the jump: once the area around its first rune is cleared, tips lead to the
// overview map and through it. The first jump ends the lesson, whenever it happens.
class Tutorials19level : public Component {
 public:
  void Started() override;

 private:
  void OnRuneCollected(const EventData& rune);
  void PointAtMapIfClean();
  void OnWindowNeeded(const EventData& request);
  void ShowTipOverMap();
  void FreeMap();

  Ref<Button> _superMapCancelButton;  // null unless locked
  EventListener _events;
};
