#pragma once

#include "engine/ui/controls.h"
#include "ui/base_ui_controller.h"
#include "ui/components/avatar_picker.h"
#include "ui/ui_button.h"

// Creates a player with a name and a face. With "isforce" in the request it can't be cancelled.
class NewUserWindowUIController : public BaseUIController {
 public:
  void Created() override;
  void Step(float seconds) override;
  bool OpenForm(const EventData& request) override;

 private:
  UIButton& OkButton() { return _isForce ? *_buttonOkForce : *_buttonOk; }
  void Refill();
  bool IsAvailableName(const std::string& name);
  void AddUser();
  void Cancel();

  Ref<UIButton> _buttonOk, _buttonOkForce, _buttonCancel;
  Ref<AvatarPicker> _avatarPicker;
  Ref<InputField> _input;
  Ref<Object> _notAvailableText;
  bool _isForce = false;
};
