#pragma once

#include <vector>

#include "app/events/event.h"
#include "engine/basics/math.h"
#include "engine/scene/component.h"

// Points from the middle of the screen to the nearest buried rune, and spins while one is in
// view. Visible only to players who have built it.
class Compass : public Component {
 public:
  void Created() override;
  void Step(float seconds) override;

 private:
  void OncompassArrowEvent(const EventData& data);
  void PointToNearest(const std::vector<Vec2>& runes);

  Ref<Object> _arrow;
  bool _spin = false;
  std::vector<Vec2> _followed;  // while the camera moves
  float _followTime = 0;        // seconds left
  EventListener _events;
};
