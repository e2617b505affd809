#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"

class ParticleSystem;

// Shows how deep the player has dug. Destroyed in levels that aren't caves.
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

// Hangs in a cave. Destroyed in other levels.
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
