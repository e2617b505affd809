#pragma once

#include <optional>

#include "engine/scene/component.h"

// Half the height, in world units, of the part of the village that a screen of this size shows.
float VillageCameraSize(Vec2 screen);

// Fits its object's camera to the shape of the screen, and moves it.
class VillageCameraScaller : public Component {
 public:
  struct Shot {
    Vec2 place;  // relative to the view of the whole village
    float zoom = 1;
  };

  void Enabled() override { UpdateSize(); }
  void Step(float /*seconds*/) override { UpdateSize(); }

  void GlideTo(Shot shot);
  // A shot of a part of the world, which shows nothing beyond the valley's picture.
  Shot CloseUpOf(const Rect& part) const;
  Vec2 OnCanvasIn(Shot shot, Vec2 world) const;  // where that shot will show a place

 private:
  void UpdateSize();

  float _zoom = 1;
};

// Lets the player drag its object.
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
