#pragma once

#include "engine/component.h"

// The window that offers a newer version of the game.
class UpdateApp : public Component {
 public:
  void Created() override;
};
