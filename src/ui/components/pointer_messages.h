#pragma once

#include <string>

#include "engine/files/named_fields.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"
#include "engine/ui/label.h"

// Notifies an ancestor when the pointer enters and leaves.
class OnOverLeaveTrigger : public Component {
 public:
  void PointerEnter(const PointerEvent&) override { Tell(_enterFunction); }
  void PointerExit(const PointerEvent&) override { Tell(_leaveFunction); }
  void Fields(FieldVisitor& field) override {
    FIELDS(_enterFunction, _leaveFunction, _parentCascade);
  }

 private:
  void Tell(const std::string& message) {
    if (message.empty()) return;
    GetObject().SendUp(message, _parentCascade, &GetObject(), Object::Receiver::Wanted);
  }

  std::string _enterFunction, _leaveFunction;
  int _parentCascade = 1;  // 0: the object itself
};

// Shows a picture while the pointer is on its button.
class ButtonsHighlight : public Component {
 public:
  void Created() override {
    On("OnEnterButton", [this] { Show(true); });
    On("OnLeaveButton", [this] { Show(false); });
  }
  void Fields(FieldVisitor& field) override { field("HighlightImage", _highlightImage); }

 private:
  void Show(bool on) {
    if (_highlightImage) _highlightImage->SetActive(on);
  }
  Ref<Object> _highlightImage;
};

// Colours a button's text while the pointer is on it.
class UserNameButtonColorizer : public Component {
 public:
  void Created() override { SetColor(_exitColor); }
  void PointerEnter(const PointerEvent&) override { SetColor(_enterColor); }
  void PointerExit(const PointerEvent&) override { SetColor(_exitColor); }
  void Disabled() override { SetColor(_exitColor); }
  void Activate() { SetEnabled(true); }
  void Deactivate() { SetEnabled(false); }
  void Fields(FieldVisitor& field) override { FIELDS(_enterColor, _exitColor); }

 private:
  void SetColor(Color color) {
    if (const Ref<Label> text = Find<Label>("Label")) text->SetTint(color);
  }
  Color _enterColor, _exitColor;
};

// Notifies its parent of every press on it.
class ClicksCatcher : public Component {
 public:
  void PointerDown(const PointerEvent&) override {
    GetObject().SendUp("OnclicksCatcherMouseDown", 1, &GetObject(), Object::Receiver::Wanted);
  }
};
