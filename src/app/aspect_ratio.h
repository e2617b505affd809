#pragma once

#include "engine/basics/math.h"
#include "engine/scene/component.h"

// Gives an object of the world, such as a title, a place that suits the shape of the screen. On
// screens wider than the design it grows as they do, and the logo on it keeps its size.
class AspectratioScript : public Component {
 public:
  void Started() override;
  void Fields(FieldVisitor& field) override;

 private:
  void Place(Vec2 position);
  void ConfigureLogoPosition();

  Vec2 _androidPos, _ipadPos, _doublePos;  // for 16:10, 4:3, and wider than the design
  bool _worldCoordinates = true;
  Ref<Object> _logo;
};

// Keeps the height of a canvas's layout on screens wider than the design, also where the canvas
// otherwise goes by its width.
class CorrectCanvasAspectRatio : public Component {
 public:
  void Started() override;
};

// Lets a background cover the screen whatever its shape: it grows as far as it must.
class CoverScreen : public Component {
 public:
  void Enabled() override { Cover(); }
  void LateStep(float /*seconds*/) override { Cover(); }

 private:
  void Cover();
};
