#pragma once

#include <string_view>

#include "engine/scene/component.h"

// A charged slot of the bar. "PowerUpBomb" sends "PowerUpBombOnClick" for a tap, and
// "PowerUpBombOnDragged" when it is dragged out, even if the player already holds it.
class PowerUpUIButton : public Component {
 public:
  void Fields(FieldVisitor& field) override;
  void PointerClick(const PointerEvent&) override;
  void BeginDrag(const PointerEvent&) override { SendMessageToHandler("OnDragged"); }

  void SendMessageToHandler(std::string_view message);

  bool ClickSound = true;
  int CascadeLevel = 1;  // how many parents up the bar is

 private:
  bool _active = true;  // false for a moment after a touch: taps are ignored
};
