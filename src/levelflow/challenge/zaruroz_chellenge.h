#pragma once

#include <string>

#include "app/events/event.h"
#include "engine/scene/component.h"

// The challenger beside the board: names the fewest moves, and counts down those that are left of
// them.
class ZarurozChellenge : public Component {
 public:
  void Started() override;

 private:
  void TryInit();
  void Appear();
  void ShowMovesLeft();

  EventListener _events;
};
