#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"

class ParticleSystem;

// How deep the player has dug. It leaves every level that is no cave.
class CaveMeter : public Component {
 public:
  void Created() override;
  void Fields(FieldVisitor& field) override;

  void UpdatePosition(float percent, bool animated);

 private:
  void MoveMarker(float y, float seconds);

  float _startMarkerY = 0, _endMarkerY = 0, _bottomCavePositionY = 0;
  Ref<Object> _marker;
  EventListener _events;
};

// Hangs in a cave, and leaves every other level.
class Lantern : public Component {
 public:
  void Created() override;

 private:
  EventListener _events;
};

// The plant at the bottom of a cave.
class CaveBottomAnimator : public Component {
 public:
  void Created() override;
  void Fields(FieldVisitor& field) override;

  void PlayCollectPlantAnimation();

 private:
  Ref<Object> _plant, _destructEffect;
};
