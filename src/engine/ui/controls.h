#pragma once

#include <functional>
#include <string>

#include "engine/ui/image.h"
#include "engine/ui/label.h"

// Base of what the player works: shows its state by colours on a picture (the object's own, unless
// another is set).
class Control : public Component {
 public:
  void Enabled() override;
  void Fields(FieldVisitor& field) override;
  void Step(float seconds) override;
  void PointerEnter(const PointerEvent&) override;
  void PointerExit(const PointerEvent&) override;
  void PointerDown(const PointerEvent&) override;
  void PointerUp(const PointerEvent&) override;

  bool Interactable() const { return _interactable; }
  void SetInteractable(bool on);
  bool CanBeUsed() const;  // interactable, and so are all groups above

 protected:
  bool _pressed = false, _over = false;

 private:
  Ref<UIElement> _picture;
  Color _normal, _highlighted{1, 1, 1, 1}, _pressedTint{0.8f, 0.8f, 0.8f, 1},
      _disabled{0.6f, 0.6f, 0.6f, 0.7f};
  float _fade = 0.1f;
  Color _shown;
  bool _interactable = true;
};

class Button : public Control {
 public:
  void PointerClick(const PointerEvent&) override;
  void OnClick(std::function<void()> call) { _onClick.push_back(std::move(call)); }
  void Fields(FieldVisitor& field) override;

 private:
  std::vector<std::function<void()>> _onClick;
  std::string _message;  // sent to the object on a click, when set
};

class Toggle : public Control {
 public:
  void Started() override;
  void PointerClick(const PointerEvent&) override;
  void Fields(FieldVisitor& field) override;
  bool IsOn() const { return _on; }
  enum class Notify { Yes, No };
  void SetOn(bool on, Notify notify = Notify::Yes);
  void OnChange(std::function<void(bool)> call) { _onChange.push_back(std::move(call)); }

 private:
  void ShowState();
  bool _on = false;
  Ref<UIElement> _mark;    // shown while on
  Ref<UIElement> _unmark;  // shown while off
  std::vector<std::function<void(bool)>> _onChange;
};

// A knob that is dragged along a track. The object's rectangle is the track.
class Slider : public Control {
 public:
  void Started() override;
  void PointerDown(const PointerEvent&) override;
  void BeginDrag(const PointerEvent&) override {}
  void Drag(const PointerEvent&) override;
  void Fields(FieldVisitor& field) override;
  float Value() const { return _value; }  // 0 to 1
  void SetValue(float value, Toggle::Notify notify = Toggle::Notify::Yes);
  void OnChange(std::function<void(float)> call) { _onChange.push_back(std::move(call)); }

 private:
  void Follow(Vec2 screen);
  void ShowValue();
  float _value = 0;
  Ref<Object> _knob;
  Ref<Image> _fill;
  bool _vertical = false;
  std::vector<std::function<void(float)>> _onChange;
};

// A window on a larger content, which is dragged and runs on a little when it is let go.
class ScrollView : public Component {
 public:
  void PointerDown(const PointerEvent&) override;
  void BeginDrag(const PointerEvent&) override;
  void Drag(const PointerEvent&) override;
  void EndDrag(const PointerEvent&) override;
  void Scroll(const PointerEvent&) override;
  void LateStep(float seconds) override;
  void Fields(FieldVisitor& field) override;

  Object* Content() const { return _content.Get(); }
  // 0 to 1: from the content's left to its right, and from its bottom to its top.
  Vec2 Place() const;
  void SetPlace(Vec2 place);
  void OnChange(std::function<void(Vec2 place)> call) { _onChange.push_back(std::move(call)); }

 private:
  Ref<Object> _content;
  bool _horizontal = false, _vertical = true, _dragging = false;
  Vec2 _speed;
  std::vector<std::function<void(Vec2)>> _onChange;
};

// A line of text that the player types.
class InputField : public Control {
 public:
  void Started() override;
  void Step(float seconds) override;
  void PointerClick(const PointerEvent&) override;
  void Fields(FieldVisitor& field) override;

  const std::string& Text() const { return _text; }
  void SetText(std::string_view text);
  void SetLimit(int characters) { _limit = characters; }
  bool HasFocus() const { return _focus; }
  void Focus();
  void Leave();
  void OnChange(std::function<void(const std::string&)> call) { _onChange = std::move(call); }
  void OnEnd(std::function<void(const std::string&)> call) { _onEnd = std::move(call); }

 private:
  void ShowText();
  std::string _text;
  int _limit = 0;  // 0: none
  bool _focus = false;
  float _blink = 0;
  Ref<Label> _label, _placeholder;
  Ref<Object> _caret;
  std::function<void(const std::string&)> _onChange, _onEnd;
};

// Puts its children in a row, a column or a grid, and may size itself to them.
class LayoutGroup : public Component {
 public:
  enum class Way { Row, Column, Grid };
  void LateStep(float seconds) override;
  void Fields(FieldVisitor& field) override;
  void Arrange();  // at once, for code that needs the places now

 private:
  Way _way = Way::Column;
  Vec2 _spacing, _cell;  // a cell of size (0, 0): each child keeps its own size
  Sprite::Edges _padding;
  bool _fitSelf = false, _centered = true;
};
std::span<const EnumName> NamesOf(LayoutGroup::Way);
