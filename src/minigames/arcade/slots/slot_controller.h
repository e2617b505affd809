#pragma once

#include "engine/scene/object.h"
#include "minigames/arcade/slots/slot_reel.h"

// Shows a reel. The children of its part "Icons" are in the order of SlotIcon.
class SlotController : public Component {
 public:
  void Fields(FieldVisitor& field) override;
  void Created() override;
  void Step(float seconds) override;

  void StartTween(SlotIcon winner) { _reel.Start(winner); }
  const SlotReel& Reel() const { return _reel; }
  void ShowGlow(bool isOn);  // around the winning icon

 private:
  Object& IconObject(SlotIcon icon) const;
  void PlaceIcons();

  SlotReel::Drive _drive;
  SlotReel _reel;
  Ref<Object> _icons;
};
