#pragma once

#include <functional>

#include "engine/ui/label.h"
#include "ui/base_ui_controller.h"
#include "ui/ui_button.h"

// A larger dialogue whose "caption", "textYes" and "textNo" come with the request, as do
// "callbackYes" and "callbackNo". A button without a text is not shown.
class ConfirmWindowBigUIController : public BaseUIController {
 public:
  void Created() override;
  bool OpenForm(const EventData& request) override;

 private:
  void ButtonBigYesOnClick();
  void ButtonBigNoOnClick();
  void AnswerBack();
  void ShowAsOffer(bool isOffer);
  static void ShowButton(UIButton& button, const std::string& text);

  std::function<void()> _callbackYes, _callbackNo;
  Ref<UIButton> _buttonYes, _buttonNo;
  Ref<Label> _caption;
  Ref<Object> _gemIcon;
  Vec2 _captionPosition, _captionSize;
  bool _isAdvertOffer = false;  // gems for an advert
  bool _isAnswered = false;     // with yes: the offer stays for a moment, but takes no other answer
};
