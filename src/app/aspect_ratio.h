#pragma once

#include "engine/basics/math.h"
#include "engine/scene/component.h"

// Places a world object, such as a title, to suit the screen's shape. On screens wider than the
// design it is enlarged in proportion, but its logo keeps its size.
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

// Keeps the height of a canvas's layout on screens wider than the design, even if the canvas
// otherwise fits its width.
class CorrectCanvasAspectRatio : public Component {
 public:
  void Started() override;
};

// Enlarges a background until it covers the screen, whatever its shape.
class CoverScreen : public Component {
 public:
  void Enabled() override { Cover(); }
  void LateStep(float /*seconds*/) override { Cover(); }

 private:
  void Cover();
};
