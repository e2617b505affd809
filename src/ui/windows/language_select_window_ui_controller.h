#pragma once

#include <vector>

#include "ui/base_ui_controller.h"
#include "ui/ui_button.h"

// One button for each language that the game speaks.
class LanguageSelectWindowUIController : public BaseUIController {
 public:
  void Created() override;
  void Show() override;

 private:
  void LanguageButtonOnClick(const std::string& button);
};

// A button "Button_Czech" that chooses Czech.
class LanguageSelectUIButton : public UIButton {
 protected:
  void SendMessageOnClick(Object& window) override;
};

// Fills its panel with the language buttons: copies of the first one, "Button_English".
class LanguageSelectButtonsAllocater : public Component {
 public:
  void Created() override;
  void MarkCurrentLanguage();

 private:
  std::vector<Ref<Object>> _allButtons;  // in the order of the languages
};

// The middles of buttons that fill a panel row by row, from the panel's middle. A short last row
// spreads over the whole width. Empty when the panel is too small.
std::vector<Vec2> AllocateButtons(int count, Vec2 panel, Vec2 button);
