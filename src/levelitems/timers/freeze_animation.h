#pragma once

#include "engine/scene/component.h"

// Snow sweeps over the screen along a curve through the objects P0 to P3.
class FreezeAnimation : public Component {
 public:
  void Fields(FieldVisitor& field) override;
  void PlayAnimation();

  float Speed = 1.5f;  // seconds for the way

 private:
  void PlaceAt(float t);

  Ref<Object> _p0, _p1, _p2, _p3;
};
