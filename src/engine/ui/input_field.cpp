#include "engine/files/named_fields.h"
#include "engine/machine/platform.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/controls.h"
#include "engine/ui/font_set.h"

namespace {

constexpr float kBlinkTime = 1.06f;  // seconds for on and off
constexpr float kRepeatAfter = 0.4f, kRepeatEach = 0.035f;

}  // namespace

void InputField::Fields(FieldVisitor& field) {
  Control::Fields(field);
  field("Text", _text);
  field("Limit", _edit.limit);
  FIELDS(_label, _placeholder, _caret);
}

void InputField::Started() {
  if (_label) {
    _label->SetWrap(false);
    _label->SetRich(false);
  }
  if (_edit.text.empty()) _edit.Set(_text);
  ShowText();
}

void InputField::Disabled() {
  Control::Disabled();
  Leave();
}

void InputField::SetText(std::string_view text) {
  _edit.Set(text);
  ShowText();
}

void InputField::Focus() {
  if (!CanBeUsed()) return;
  if (const RectLayout* rect = GetObject().Rect()) {
    const Rect local = rect->Local();
    const Vec2 corner = ObjectToScreen({local.x, local.y}, GetObject());
    const Vec2 size = ObjectToScreen({local.Right(), local.Top()}, GetObject()) - corner;
    TheDevice().openKeyboard({corner.x, corner.y, size.x, size.y});  // may have been closed
  }
  if (_focus) return;
  _focus = true;
  _blink = 0;
  ShowText();
}

void InputField::Leave() {
  if (!_focus) return;
  _focus = false;
  TheDevice().closeKeyboard();
  ShowText();
  if (_onEnd) _onEnd(_edit.text);
}

void InputField::PointerDown(const PointerEvent& event) {
  Control::PointerDown(event);
  if (!_focus || !_label) return;
  // Moves the caret to the gap between letters that is nearest to the finger.
  const float x = ScreenToObject(event.position, _label->GetObject()).x;
  int nearest = 0;
  for (int i = 1; i <= _label->LetterCount(); ++i) {
    const auto distance = [&](int letter) { return std::abs(_label->LetterPlace(letter).x - x); };
    if (distance(i) < distance(nearest)) nearest = i;
  }
  _edit.MoveTo(nearest);
  _blink = 0;
}

void InputField::PointerClick(const PointerEvent&) {
  Focus();
}

void InputField::Step(float) {
  Control::Step(0);
  if (!_focus) return;
  const float seconds = GameClock().UnscaledDelta();
  _blink += seconds;
  // A touch elsewhere ends the typing.
  if (GameInput().Pressed() && !_pressed) {
    Leave();
    return;
  }
  if (TakeKeys(seconds)) {
    ShowText();
    if (_onChange) _onChange(_edit.text);
  }
  // Without an `OnEnd` handler, the key belongs to the window around the field.
  if (_focus && _onEnd && GameInput().KeyPressed("Return")) Leave();
  if (_focus) ShowCaret();
}

// Drops letters that no font can draw.
static std::string WithKnownLetters(std::string_view typed) {
  std::string known;
  for (std::size_t at = 0; at < typed.size();) {
    const std::size_t start = at;
    const char32_t letter = NextLetter(typed, at);
    if (letter < 0x80 || Fonts().FontOf(letter) != FontSet::kNone)
      known += typed.substr(start, at - start);
  }
  return known;
}

bool InputField::TakeKeys(float seconds) {
  const std::size_t caret = _edit.caret;
  const bool control = GameInput().KeyHeld("Left Ctrl") || GameInput().KeyHeld("Right Ctrl");
  // On a key layout without Latin letters, shortcuts type a letter too.
  bool changed = !control && _edit.Insert(WithKnownLetters(GameInput().TypedText()));
  if (control && GameInput().KeyPressed("V"))
    changed |= _edit.Insert(WithKnownLetters(TheDevice().copiedText()));
  if (KeyActs("Backspace", seconds)) changed |= _edit.EraseBefore();
  if (KeyActs("Delete", seconds)) changed |= _edit.EraseAfter();
  if (KeyActs("Left", seconds)) _edit.MoveLeft();
  if (KeyActs("Right", seconds)) _edit.MoveRight();
  if (GameInput().KeyPressed("Home")) _edit.caret = 0;
  if (GameInput().KeyPressed("End")) _edit.caret = _edit.text.size();
  if (changed || caret != _edit.caret) _blink = 0;
  return changed;
}

// True when a key goes down, and repeatedly while it is held.
bool InputField::KeyActs(const char* key, float seconds) {
  if (GameInput().KeyPressed(key)) {
    _held = 0;
    return true;
  }
  if (!GameInput().KeyHeld(key)) return false;
  _held += seconds;
  if (_held < kRepeatAfter) return false;
  _held -= kRepeatEach;
  return true;
}

void InputField::ShowText() {
  if (_label) _label->SetText(_edit.text);
  if (_placeholder) _placeholder->SetActive(_edit.text.empty());
  ShowCaret();
}

void InputField::ShowCaret() {
  if (!_caret) return;
  const bool shown = _focus && std::fmod(_blink, kBlinkTime) < kBlinkTime / 2;
  _caret->SetStateTint({1, 1, 1, shown ? 1.0f : 0.0f});
  if (!_label) return;
  ScrollToCaret();
  Object& caret = _caret->GetObject();
  caret.SetPosition({PlaceInView(_edit.CaretLetter()), caret.Position().y});
}

// The x of a letter in the parent of label and caret, which shows a part of a long text.
float InputField::PlaceInView(int letter) const {
  return _label->GetObject().Position().x + _label->LetterPlace(letter).x;
}

// Moves a long text just far enough to show the caret, and leaves no gap after its end.
void InputField::ScrollToCaret() {
  Object& text = _label->GetObject();
  const Object* view = text.Parent();
  if (!view || !view->Rect() || !_caret->GetObject().Rect()) return;
  const Rect room = view->Rect()->Local();
  const float half = _caret->GetObject().Rect()->Size().x / 2;
  const float low = room.x + half, high = room.Right() - half;
  const float caret = PlaceInView(_focus ? _edit.CaretLetter() : 0);
  float move = std::max(0.0f, low - caret) + std::min(0.0f, high - caret);
  const float hidden = low - PlaceInView(0) - move;
  const float free = high - PlaceInView(_label->LetterCount()) - move;
  move += std::max(0.0f, std::min(hidden, free));
  if (move != 0) text.SetPosition(text.Position() + Vec2{move, 0});
}
