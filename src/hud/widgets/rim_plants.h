#pragma once

#include "engine/scene/component.h"

// What grows at the edge of the field fades where a dock would cut it in half.
class RimPlants : public Component {
 public:
  void LateStep(float seconds) override;
};
