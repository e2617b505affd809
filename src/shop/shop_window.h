#pragma once

#include <functional>

#include "ui/base_ui_controller.h"

class UIButton;

// Base of the windows of rewards and offers. Some are opened by the game's flow; others are made
// from a template by whoever wants them, and are gone once they have hidden.
class ShopWindow : public BaseUIController {
 protected:
  // Under the scene's canvas, waiting for its `Show`.
  template <class T>
  static T* MakeWindow(std::string_view path, FORM_ID form = FORM_ID::NONE) {
    return dynamic_cast<T*>(MakeFromTemplate(path, form));
  }

  // Says what a button does, however deep in the window it lies.
  Ref<UIButton> OnButton(std::string_view name, std::function<void()> answer);
  // The close button and the back key.
  void OnClose(const std::function<void()>& answer);

  void SetText(std::string_view part, std::string_view text);

 private:
  static BaseUIController* MakeFromTemplate(std::string_view path, FORM_ID form);
};
