#pragma once

#include <functional>

#include "ui/base_ui_controller.h"

class UIButton;

// Base of the windows of rewards and offers. The game's flow opens some; others are built from a
// template by their caller, and destroyed once hidden.
class ShopWindow : public BaseUIController {
 protected:
  // Builds the window under the scene's canvas, hidden until its `Show`.
  template <class T>
  static T* MakeWindow(std::string_view path, FORM_ID form = FORM_ID::NONE) {
    return dynamic_cast<T*>(MakeFromTemplate(path, form));
  }

  // Sets what a button does, at any depth in the window.
  Ref<UIButton> OnButton(std::string_view name, std::function<void()> answer);
  // The close button and the back key.
  void OnClose(const std::function<void()>& answer);

  void SetText(std::string_view part, std::string_view text);

 private:
  static BaseUIController* MakeFromTemplate(std::string_view path, FORM_ID form);
};
