#pragma once

#include <vector>

#include "app/events/event.h"
#include "engine/drawing/texture.h"
#include "engine/scene/component.h"

// Opens the bag, picture by picture, while something flies into it or out of it.
class BagOpener : public Component {
 public:
  enum class BagState { Closed, Opening, Closing, Opened };

  void Created() override;
  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override;

  void OpenBag(float seconds);  // for at least that long
  BagState State() const { return _state; }

 private:
  std::vector<SpriteRef> _frames;  // from closed to open
  float _speed = 0.025f;           // seconds for each
  BagState _state = BagState::Closed;
  float _frame = 0;
  float _timeToClose = 0;
  EventListener _events;
};
