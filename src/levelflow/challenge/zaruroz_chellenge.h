#pragma once

#include <string>

#include "app/events/event.h"
#include "engine/scene/component.h"

// The challenger beside the board, who names the fewest moves and counts down how many of them
// are left.
class ZarurozChellenge : public Component {
 public:
  void Started() override;

 private:
  void TryInit();
  void Appear();
  void ShowMovesLeft();

  EventListener _events;
};
