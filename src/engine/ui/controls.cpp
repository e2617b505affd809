#include "engine/ui/controls.h"

#include <cmath>
#include <limits>

#include "engine/files/named_fields.h"
#include "engine/scene/add_components.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/pointer.h"

namespace {

// The spring that shrinks a pressed button and returns it, with one small overshoot.
constexpr float kStiffness = 1100, kDamping = 26;
constexpr float kLongestStep = 1 / 50.0f;  // seconds; a longer one would make the spring jump

constexpr float kToggleTime = 0.14f;
// Seconds; see `Overlay::AnswersPressOf`
constexpr double kMoment = 0.5, kCalm = 1, kLongestRun = 5;

}  // namespace

void AddUIComponents(ComponentTypeTable& types) {
  ADD_COMPONENTS(types, Canvas, CanvasGroup, Mask, Image, Label, Button, Toggle, Slider, ScrollView,
                 InputField, LayoutGroup, PointerTarget);
}

// ---- Control

void Control::Enabled() {
  if (!_picture) _picture = Get<UIElement>();
  Show(StateColor());
}

void Control::Disabled() {
  _pressed = _over = false;
  _scale = 1;
  _scaleSpeed = 0;
}

void Control::Fields(FieldVisitor& field) {
  FIELDS(_picture, _normal, _highlighted);
  field("Pressed", _pressedTint);
  FIELDS(_disabled, _fade, _pressedScale, _interactable);
}

bool Control::CanBeUsed() const {
  if (!_interactable) return false;
  for (const Object* at = &GetObject(); at; at = at->Parent()) {
    const CanvasGroup* group = at->Get<CanvasGroup>();
    if (!group || !group->IsRunning()) continue;
    if (!group->Interactable()) return false;
    if (group->IgnoresParents()) return true;
  }
  return true;
}

Color Control::StateColor() const {
  if (!CanBeUsed()) return _disabled;
  return _pressed ? _pressedTint : _over ? _highlighted : _normal;
}

void Control::Show(Color color) {
  _shown = color;
  if (_picture) _picture->SetStateTint(color.WithAlpha(1));
}

void Control::Step(float) {
  const float seconds = GameClock().UnscaledDelta();
  const Color wanted = StateColor();
  if (_shown != wanted) {
    const float share = _fade > seconds ? seconds / _fade * 2 : 1;
    const Color next = Lerp(_shown, wanted, std::min(share, 1.0f));
    const auto near = [](float a, float b) { return std::abs(a - b) < 0.01f; };
    const bool arrived = near(next.r, wanted.r) && near(next.g, wanted.g) &&
                         near(next.b, wanted.b) && near(next.a, wanted.a);
    Show(arrived ? wanted : next);
  }

  const float rest = _pressed && CanBeUsed() ? _pressedScale : 1;
  if (_scale == rest && _scaleSpeed == 0) return;
  for (float left = seconds; left > 0; left -= kLongestStep) {
    const float step = std::min(left, kLongestStep);
    _scaleSpeed += ((rest - _scale) * kStiffness - _scaleSpeed * kDamping) * step;
    _scale += _scaleSpeed * step;
  }
  if (std::abs(_scale - rest) < 0.0005f && std::abs(_scaleSpeed) < 0.02f) {
    _scale = rest;
    _scaleSpeed = 0;
  }
}

// ---- Overlay

bool Overlay::IsSliding() const {
  return std::isinf(_standsFrom);
}

void Overlay::SetSliding(bool sliding) {
  StandIn(sliding ? std::numeric_limits<float>::infinity() : 0);
}

void Overlay::StandIn(float seconds) {
  _standsFrom = _calmFrom = GameClock().UnscaledTime() + static_cast<double>(seconds);
}

void Overlay::StandAnew() {
  if (!IsSliding()) StandIn(0);
}

bool Overlay::AnswersPressOf(double time, bool waitsForCalm) const {
  const double stood = time - _standsFrom, calm = _isAskedFor ? kMoment : kCalm;
  return stood >= kMoment && (!waitsForCalm || time - _calmFrom >= calm || stood >= kLongestRun);
}

// Only an ignored press restarts the wait for a pause.
void Overlay::NoteEndOfPress(double began) {
  if (!AnswersPressOf(began, true)) _calmFrom = GameClock().UnscaledTime();
}

// ---- Button

void Button::Fields(FieldVisitor& field) {
  Control::Fields(field);
  field("Message", _message);
  FIELDS(_waitsForCalm);
}

void Button::PointerUp(const PointerEvent& event) {
  Control::PointerUp(event);
  if (auto* around = GetObject().GetInParents<Overlay>()) around->NoteEndOfPress(event.time);
}

void Button::PointerClick(const PointerEvent& event) {
  if (event.farthest <= kSwipe && AnswersPressOf(event.time)) Click();
}

bool Button::AnswersPressOf(double time) const {
  const bool bringsBack = _waitsForCalm && time < Scenes().InFrontSince() + kMoment;
  const auto* around = GetObject().GetInParents<Overlay>();
  return CanBeUsed() && !bringsBack && (!around || around->AnswersPressOf(time, _waitsForCalm));
}

void Button::Click() {
  const Ref<Button> self = this;
  const auto calls = _onClick;  // one of them may add another, or destroy the button
  for (const auto& call : calls) {
    if (self) call();
  }
  if (self && !_message.empty()) GetObject().Send(_message, &GetObject(), Object::Receiver::Wanted);
}

// ---- Toggle

void Toggle::Fields(FieldVisitor& field) {
  Control::Fields(field);
  FIELDS(_on, _mark, _knob);
}

void Toggle::Started() {
  _share = _on ? 1 : 0;
  ShowState();
}

void Toggle::PointerClick(const PointerEvent&) {
  if (CanBeUsed()) SetOn(!_on);
}

void Toggle::SetOn(bool on, Notify notify) {
  if (_on == on) return;
  _on = on;
  if (notify == Notify::No) return;
  const auto calls = _onChange;
  for (const auto& call : calls) call(on);
}

void Toggle::Step(float) {
  Control::Step(0);
  const float wanted = _on ? 1 : 0;
  if (_share == wanted) return;
  const float step = GameClock().UnscaledDelta() / kToggleTime;
  _share = _on ? std::min(1.0f, _share + step) : std::max(0.0f, _share - step);
  ShowState();
}

void Toggle::ShowState() {
  const float eased = _share * _share * (3 - 2 * _share);
  if (_mark) _mark->SetStateTint({1, 1, 1, eased});
  if (_knob && GetObject().Rect()) {
    const Rect track = GetObject().Rect()->Local();
    const float x = Lerp(track.x + track.h / 2, track.Right() - track.h / 2, eased);
    _knob->SetPosition({x, track.Center().y});
  }
}

// ---- Slider

void Slider::Fields(FieldVisitor& field) {
  Control::Fields(field);
  FIELDS(_value, _knob, _fill, _vertical);
}

void Slider::Started() {
  ShowValue();
}

float Slider::ValueAt(Vec2 screen) const {
  const RectLayout* rect = GetObject().Rect();
  if (!rect) return _value;
  const Vec2 at = ScreenToObject(screen, GetObject());
  const Rect track = rect->Local();
  return _vertical ? (at.y - track.y) / track.h : (at.x - track.x) / track.w;
}

void Slider::PointerDown(const PointerEvent& event) {
  Control::PointerDown(event);
  if (!CanBeUsed()) return;
  const float touched = ValueAt(event.position);
  const bool onKnob = _knob && event.target && event.target->IsBelow(_knob.Get());
  _grip = onKnob ? _value - touched : 0;
  SetValue(touched + _grip);
}

void Slider::Drag(const PointerEvent& event) {
  if (CanBeUsed()) SetValue(ValueAt(event.position) + _grip);
}

void Slider::PointerUp(const PointerEvent& event) {
  Control::PointerUp(event);
  if (_onLetGo && CanBeUsed()) _onLetGo();
}

void Slider::SetValue(float value, Notify notify) {
  value = std::clamp(value, 0.0f, 1.0f);
  if (_value == value) return;
  _value = value;
  ShowValue();
  if (notify == Notify::No) return;
  const auto calls = _onChange;
  for (const auto& call : calls) call(value);
}

void Slider::ShowValue() {
  if (_knob) _knob->MakeRect().SetAnchor(_vertical ? Vec2{0.5f, _value} : Vec2{_value, 0.5f});
  if (_fill) _fill->SetFillShare(_value);
}
