#pragma once

#include "app/consts.h"
#include "app/localization/localized_text.h"
#include "engine/ui/controls.h"
#include "ui/base_ui_controller.h"
#include "ui/ui_button.h"

// Asks the player for a line of text. The request's "type" says for what: "horses".
class InputWindowUIController : public BaseUIController {
 public:
  void Created() override {
    BaseUIController::Created();
    _button = Part<UIButton>("InputWindowButtonOk");
    _input = Part<InputField>("InputWindowFon/InputField");
    _caption = Part<LocalizedText>("InputWindowFon/CaptionText");
    _placeholder = Part<LocalizedText>("InputWindowFon/InputField/Placeholder");
    _input->OnChange(
        [this](const std::string& text) { text.empty() ? _button->Disable() : _button->Enable(); });
    On("InputWindowButtonOkOnClick", [this] { Hide(); });
  }

  bool OpenForm(const EventData& request) override {
    if (request.Get<std::string>("type") == "horses") {
      _caption->SetTextID("InputHorseName");
      _placeholder->SetTextID("InputHorsePlaceholder");
      _input->SetText("");
      _input->SetLimit(MapConsts::HORSE_NAME_MAX_LENGTH);
      _button->Disable();
    }
    return true;
  }

  void Step(float) override {
    if (GameInput().KeyPressed("Return") && _button->IsReady()) _button->OnClick();
  }

 private:
  Ref<UIButton> _button;
  Ref<InputField> _input;
  Ref<LocalizedText> _caption, _placeholder;
};
