#pragma once

#include "engine/scene/component.h"

// Scales the area in which this object's particles appear to the interface's camera and to the
// shape of the screen.
class UIParticleShapeScaler : public Component {
 public:
  void Started() override;
  void Fields(FieldVisitor& field) override;

 private:
  float FactorFor(float aspect) const;

  float _offset3to2 = 3.8f, _offset4to3 = 2.8f, _offset5to4 = 3;
};
