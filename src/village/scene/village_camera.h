#pragma once

#include <optional>

#include "engine/scene/component.h"

// Half the height, in world units, of what a screen of this size shows of the village.
float VillageCameraSize(Vec2 screen);

// Fits the camera beside it to the shape of the screen.
class VillageCameraScaller : public Component {
 public:
  void Enabled() override { UpdateSize(); }
  void Step(float /*seconds*/) override { UpdateSize(); }

 private:
  void UpdateSize();
};

// Lets the player drag its object along.
class CameraInputMover : public Component {
 public:
  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override { field("PanSpeed", _panSpeed); }

 private:
  struct Grip {
    Vec2 pointer, camera;
  };

  float _panSpeed = 1;  // world units for a drag across the whole screen
  std::optional<Grip> _grip;
};
