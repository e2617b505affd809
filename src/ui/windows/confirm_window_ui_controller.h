#pragma once

#include "engine/ui/label.h"
#include "ui/base_ui_controller.h"
#include "ui/ui_button.h"
#include "ui/windows/confirm_types.h"

// Asks the player a question or shows a message. A request names its "type", and carries what
// the type needs as "parameter", "callback", "callbackYes" and "callbackNo".
class ConfirmWindowUIController : public BaseUIController {
 public:
  void Created() override;
  bool OpenForm(const EventData& request) override;
  void Show() override;
  void ReInit() override;
  void ShowShadow();  // darkens the whole screen for the end of the story

 private:
  void Answer(ConfirmType::Answer ConfirmType::*which);
  void ButtonByeOnClick();
  void AnswerBack();
  std::string Caption() const;
  void ShowButtons(ConfirmType::Buttons buttons);
  void FlyFreezerToItsButton();

  bool IsFirstRune() const { return _atype == "pre_finish_popup"; }

  std::string _atype;
  ConfirmRequest _request;
  Ref<UIButton> _buttonYes, _buttonNo, _buttonBye;
  Vec2 _buttonYesPos, _buttonNoPos;
  Ref<Label> _caption;
  Ref<Object> _freezerIcon;
};
