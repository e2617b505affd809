#pragma once

#include <vector>

#include "app/events/event.h"
#include "board/board_types.h"
#include "engine/scene/component.h"

class ArrowScript;

// Points at the next item in rock if the player has seen the rune but keeps missing it.
class ItemRockArrowTutorial : public Component {
 public:
  void Fields(FieldVisitor& field) override;
  void Step(float seconds) override;
  void InitTutorial(std::vector<BoardPos> items, BoardPos rune);

 private:
  void MoveUsed();
  void ItemTaken(BoardPos at);
  void Rest();

  Ref<ArrowScript> _arrow;
  int _maxMissedMatch = 10;
  std::vector<BoardPos> _itemsRock;
  BoardPos _rune;
  int _matchCounter = 0;
  bool _activated = false;  // the rune has been in sight
  bool _visible = false;
  EventListener _events;
};
