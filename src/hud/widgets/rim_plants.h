#pragma once

#include "engine/scene/component.h"

// Plants at the edge of the field fade out where a dock would cut them in half.
class RimPlants : public Component {
 public:
  void LateStep(float seconds) override;
};
