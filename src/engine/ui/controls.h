#pragma once

#include <functional>
#include <string>

#include "engine/machine/input.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/text_edit.h"

// Base of all controls. Shows its state by tinting a picture (the object's own, unless another
// is set), and may shrink a little when pressed. Controls use real time, so that a menu over a
// paused game still moves.
class Control : public Component {
 public:
  void Enabled() override;
  void Disabled() override;
  void Fields(FieldVisitor& field) override;
  void Step(float) override;
  void PointerEnter(const PointerEvent&) override { _over = true; }
  void PointerExit(const PointerEvent&) override { _over = false; }
  void PointerDown(const PointerEvent&) override { _pressed = true; }
  void PointerUp(const PointerEvent&) override { _pressed = false; }

  bool Interactable() const { return _interactable; }
  void SetInteractable(bool on) { _interactable = on; }
  bool CanBeUsed() const;  // interactable, and so are all groups above

  // The canvas applies these when it draws the control and everything below it.
  float ShownScale() const { return _scale; }
  float ShownAlpha() const { return _shown.a; }

 protected:
  bool _pressed = false, _over = false;
  float _pressedScale = 1;  // 1: stays as it is

 private:
  Color StateColor() const;
  void Show(Color color);

  Ref<UIElement> _picture;
  Color _normal, _highlighted, _pressedTint{0.86f, 0.86f, 0.86f, 1},
      _disabled{0.62f, 0.62f, 0.62f, 0.75f};
  float _fade = 0.1f;
  Color _shown;
  float _scale = 1, _scaleSpeed = 0;
  bool _interactable = true;
};

// Base of windows, cards and whatever else opens over the game. Its buttons ignore presses that
// began before it had been open for a moment: they were meant for what was there before.
class Overlay : public Component {
 public:
  bool IsSliding() const;  // on its way in or out
  // Whether a press that began at `time` counts. With `waitsForCalm`, only after a pause in
  // tapping or 5 s.
  bool AnswersPressOf(double time, bool waitsForCalm = false) const;
  void NoteEndOfPress(double began);
  void StandAnew();  // as if just opened, after it was hidden

 protected:
  void SetSliding(bool sliding);
  void StandIn(float seconds);

  bool _isAskedFor = false;  // by the player: a shorter pause is enough

 private:
  double _standsFrom = -1e9, _calmFrom = -1e9;  // by default, long ago
};

class Button : public Control {
 public:
  Button() { _pressedScale = 0.95f; }
  void PointerUp(const PointerEvent&) override;
  void PointerClick(const PointerEvent&) override;
  bool AnswersPressOf(double time) const;
  bool WaitsForCalm() const { return _waitsForCalm; }
  void Fields(FieldVisitor& field) override;
  void OnClick(std::function<void()> call) { _onClick.push_back(std::move(call)); }
  void Click();  // as if the player had touched it

 protected:
  // For taps that can cost something: ignores hasty ones (see `Overlay`), and the press that
  // brings the game back from behind another program.
  bool _waitsForCalm = false;

 private:
  std::vector<std::function<void()>> _onClick;
  std::string _message;  // sent to the object on a click, when set
};

// Whether listeners are notified of a change made by code.
enum class Notify { Yes, No };

class Toggle : public Control {
 public:
  void Started() override;
  void Step(float) override;
  void PointerClick(const PointerEvent&) override;
  void Fields(FieldVisitor& field) override;
  bool IsOn() const { return _on; }
  void SetOn(bool on, Notify notify = Notify::Yes);
  void OnChange(std::function<void(bool)> call) { _onChange.push_back(std::move(call)); }

 private:
  void ShowState();
  bool _on = false;
  float _share = 0;      // 0: off, 1: on; between them while it changes
  Ref<UIElement> _mark;  // shown while on
  Ref<Object> _knob;     // slides from the left end to the right one
  std::vector<std::function<void(bool)>> _onChange;
};

// A knob that is dragged along a track. The object's rectangle is the track.
class Slider : public Control {
 public:
  void Started() override;
  void PointerDown(const PointerEvent&) override;
  void BeginDrag(const PointerEvent&) override {}
  void Drag(const PointerEvent&) override;
  void PointerUp(const PointerEvent&) override;
  void Fields(FieldVisitor& field) override;
  float Value() const { return _value; }  // 0 to 1
  void SetValue(float value, Notify notify = Notify::Yes);
  void OnChange(std::function<void(float)> call) { _onChange.push_back(std::move(call)); }
  void OnLetGo(std::function<void()> call) { _onLetGo = std::move(call); }  // by the player

 private:
  float ValueAt(Vec2 screen) const;
  void ShowValue();
  float _value = 0;
  float _grip = 0;  // from the finger to the knob's middle
  Ref<Object> _knob;
  Ref<Image> _fill;
  bool _vertical = false;
  std::vector<std::function<void(float)>> _onChange;
  std::function<void()> _onLetGo;
};

// Shows a part of a larger content, which can be dragged and runs on a little when released.
class ScrollView : public Component {
 public:
  void Created() override { HangContent(); }
  void PointerDown(const PointerEvent&) override {}  // keeps presses from its ancestors
  void BeginDrag(const PointerEvent&) override;
  void Drag(const PointerEvent&) override;
  void EndDrag(const PointerEvent&) override;
  void Scroll(const PointerEvent&) override;
  void Disabled() override { _dragging = false; }
  void LateStep(float) override;
  void Fields(FieldVisitor& field) override;

  Object* Content() const { return _content.Get(); }
  void SetContent(Ref<Object> content);
  void KeepThumbSmall() { _thumbGrows = false; }
  // 0 to 1: from the content's left to its right, and from its bottom to its top.
  Vec2 Place() const;
  void SetPlace(Vec2 place);
  void OnChange(std::function<void(Vec2 place)> call) { _onChange.push_back(std::move(call)); }

 private:
  void HangContent();
  bool IsTouched() const;
  void ShowThumb();
  Rect ContentRect() const;          // in this object's space
  Vec2 Overshoot(Vec2 moved) const;  // past the content's ends, if moved by that much
  void MoveContent(Vec2 by);

  Ref<Object> _content;
  Ref<UIElement> _thumb;  // shows the visible part on its parent, the track
  bool _horizontal = false, _vertical = true, _dragging = false, _thumbGrows = true;
  Vec2 _speed;                // canvas units per second
  Vec2 _grabbed, _grabbedAt;  // the finger and the content when the drag began
  Vec2 _movedSince;           // by the finger since the last step
  Vec2 _lastPlace{-1, -1};
  std::vector<std::function<void(Vec2)>> _onChange;
};

// A line of text that the player types.
class InputField : public Control {
 public:
  void Started() override;
  void Disabled() override;
  void Step(float) override;
  void PointerDown(const PointerEvent&) override;
  void PointerClick(const PointerEvent&) override;
  void Fields(FieldVisitor& field) override;

  const std::string& Text() const { return _edit.text; }
  void SetText(std::string_view text);
  void SetLimit(int letters) { _edit.limit = letters; }
  bool HasFocus() const { return _focus; }
  void Focus();
  void Leave();
  void OnChange(std::function<void(const std::string&)> call) { _onChange = std::move(call); }
  void OnEnd(std::function<void(const std::string&)> call) { _onEnd = std::move(call); }

 private:
  bool TakeKeys(float seconds);
  bool KeyActs(const char* key, float seconds);
  void ShowText();
  void ShowCaret();
  void ScrollToCaret();
  float PlaceInView(int letter) const;

  std::string _text;  // as a template sets it
  TextEdit _edit;
  bool _focus = false;
  float _blink = 0, _held = 0;  // seconds; `_held` for the key that repeats
  Ref<Label> _label, _placeholder;
  Ref<UIElement> _caret;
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
  Vec2 _align{0.5f, 0.5f};  // where the children are in the free space, as fractions of it
  int _columns = 0;         // of a grid; 0: as many as fit
  bool _fitSelf = false;
};
std::span<const EnumName> NamesOf(LayoutGroup::Way);

void AddUIComponents(ComponentTypeTable& types);
