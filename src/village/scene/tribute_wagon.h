#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"

// Stands empty or loaded on the road, and drives off with a tribute.
class TributeWagon : public Component {
 public:
  enum class WagonState { Undefined = -1, Invisible, NoItems, WithItems, Drive };

  void Created() override;
  void Fields(FieldVisitor& field) override;

  void SetState(WagonState state);
  WagonState State() const { return _currentState; }

 private:
  void Stand(WagonState state);
  void SetDrive();

  Vec2 _startPos, _endPos;  // in its parent's space
  WagonState _currentState = WagonState::Undefined;
  EventListener _events;
};
