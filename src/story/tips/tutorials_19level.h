#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"

class Button;
class MatchBoard;

bool IsFirstAreaClean(MatchBoard& board);  // of level 19

// Level 19 teaches the jump: when nothing is left around its first rune, tips lead to the overview
// map and through it. The first jump ends that, whenever it comes.
class Tutorials19level : public Component {
 public:
  void Started() override;

 private:
  void OnRuneCollected(const EventData& rune);
  void PointAtMapIfClean();
  void OnWindowNeeded(const EventData& request);
  void ShowTipOverMap();
  void FreeMap();

  Ref<Button> _superMapCancelButton;  // while it is locked
  EventListener _events;
};
