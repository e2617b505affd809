#pragma once

#include "engine/scene/component.h"

// Answers the buttons, each on its own object, of the window that offers a newer version.
class UpdateApp : public Component {
 public:
  void Created() override;
};
