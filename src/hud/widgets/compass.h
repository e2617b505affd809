#pragma once

#include <vector>

#include "app/events/event.h"
#include "engine/basics/math.h"
#include "engine/scene/component.h"

// Points from the middle of the screen to the nearest buried rune, and spins where one is in view.
// Only a player who has built it sees it.
class Compass : public Component {
 public:
  void Created() override;
  void Step(float seconds) override;

 private:
  void OncompassArrowEvent(const EventData& data);
  void PointToNearest(const std::vector<Vec2>& runes);

  Ref<Object> _arrow;
  bool _spin = false;
  std::vector<Vec2> _followed;  // while the camera is on its way
  float _followTime = 0;        // left
  EventListener _events;
};
