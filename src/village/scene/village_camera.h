#pragma once

#include <optional>

#include "engine/scene/component.h"

// Half the height, in world units, of what a screen of this size shows of the village.
float VillageCameraSize(Vec2 screen);

// Fits the camera beside it to the shape of the screen, and takes it about.
class VillageCameraScaller : public Component {
 public:
  struct Shot {
    Vec2 place;  // from where it sees the whole village
    float zoom = 1;
  };

  void Enabled() override { UpdateSize(); }
  void Step(float /*seconds*/) override { UpdateSize(); }

  void GlideTo(Shot shot);
  // Of a part of the world, without showing anything beyond the valley's picture.
  Shot CloseUpOf(const Rect& part) const;
  Vec2 OnCanvasIn(Shot shot, Vec2 world) const;  // where a place will be seen then

 private:
  void UpdateSize();

  float _zoom = 1;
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
