#pragma once

#include "engine/scene/object.h"

// Fills its scroll view with a row for each level of the village's games.
class MinigamesList : public Component {
 public:
  void Started() override;
};
