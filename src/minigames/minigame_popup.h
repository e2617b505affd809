#pragma once

#include <string_view>

#include "ui/base_ui_controller.h"

// Base of small windows that the game's flow doesn't manage: they are made from a template,
// slide like any other, and are destroyed once closed.
class MinigamePopup : public BaseUIController {
 public:
  void Created() override;

 protected:
  static Ref<MinigamePopup> Make(std::string_view templateName);  // on the scene's canvas, shown
  void OnHided() override;
};
