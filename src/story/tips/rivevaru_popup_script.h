#pragma once

#include "ui/base_ui_controller.h"

// The wizard has a word with the player as a level begins. It shows itself, and any touch ends it.
class RivevaruPopupScript : public BaseUIController {
 public:
  void Started() override;

 protected:
  void OnHided() override;
};
