#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"

// Appears over an open obstacle, and takes the player across when clicked.
class ObstacleMoveButton : public Component {
 public:
  void Created() override;
  void Destroyed() override { _events.Clear(); }

  void OnButtonClicked();
  // The nearest place that keeps clear of the panels at the canvas's edges
  static Vec2 ClampPositionIntoScreen(Vec2 position, Vec2 canvas);

 private:
  void Show(const EventData& data);
  void Hide();

  int _lastShownObstacleId = -1;
  EventListener _events;
};
