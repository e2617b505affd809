#pragma once

#include "app/events/event.h"
#include "data/game_enums.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"

// The meter of one slot of the bar. A full meter charges the power-up.
class PowerupsMetter : public Component {
 public:
  void Fields(FieldVisitor& field) override { field("Image", _image); }
  void Destroyed() override { _events.Clear(); }
  void SetPowerUp(PowerUpType type);

 private:
  void Repaint();

  PowerUpType _powerupType = PowerUpType::None;
  Ref<Image> _image;
  Tween _fill;
  EventListener _events;
};
