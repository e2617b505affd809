#pragma once

#include "engine/scene/object.h"

// On the village's button for the slot machine: the time until the next free spin, and a glow while
// a spin can be made.
class SlotMachineButtonUIController : public Component {
 public:
  void Enabled() override { Run(CountDown()); }

 private:
  Routine CountDown();
};
