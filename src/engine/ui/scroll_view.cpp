#include "engine/files/named_fields.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/controls.h"
#include "engine/ui/pointer.h"

namespace {

constexpr float kSlowing = 2.2f;  // the speed falls by e to this power in a second
constexpr float kReturn = 12;     // how quickly the content comes back from past its end
constexpr float kGive = 0.55f;    // how far it follows the finger there
constexpr float kSlowest = 8;     // canvas units per second; below it the content stops
constexpr float kRunning = 100;   // from this speed on, a touch means to stop it
constexpr float kWheelStep = 110;
constexpr float kSmallestThumb = 0.12f;  // fraction of its track

// Past its end the content follows the finger less and less.
float Softened(float overshoot, float window) {
  const float way = std::abs(overshoot);
  return std::copysign((1 - 1 / (way * kGive / std::max(window, 1.0f) + 1)) * window, overshoot);
}

float Overshoot(float low, float high, float windowLow, float windowHigh, bool restsAtHigh) {
  if (high - low <= windowHigh - windowLow)
    return restsAtHigh ? high - windowHigh : low - windowLow;
  if (low > windowLow) return low - windowLow;
  if (high < windowHigh) return high - windowHigh;
  return 0;
}

}  // namespace

void ScrollView::Fields(FieldVisitor& field) {
  FIELDS(_content, _thumb, _horizontal, _vertical);
}

void ScrollView::SetContent(Ref<Object> content) {
  _content = content;
  HangContent();
}

// Aligns the content with the window's top and left, where it stays even if it grows later.
void ScrollView::HangContent() {
  if (!_content) return;
  RectLayout& rect = _content->MakeRect();
  const Vec2 size = rect.Size();
  Vec2 min = rect.AnchorMin(), max = rect.AnchorMax(), pivot = rect.Pivot();
  Vec2 place = rect.AnchoredPosition();
  if (_horizontal) min.x = max.x = pivot.x = place.x = 0;
  if (_vertical) min.y = max.y = pivot.y = 1, place.y = 0;
  rect.SetAnchors(min, max);
  rect.SetPivot(pivot);
  rect.SetSize(size);
  rect.SetAnchoredPosition(place);
}

Rect ScrollView::ContentRect() const {
  const Rect local = _content->MakeRect().Local();
  const Vec2 scale = _content->Scale(), at = _content->Position();
  return {at.x + local.x * scale.x, at.y + local.y * scale.y, local.w * scale.x, local.h * scale.y};
}

Vec2 ScrollView::Overshoot(Vec2 moved) const {
  const Rect window = GetObject().Rect()->Local(), content = ContentRect();
  const Vec2 low = Vec2{content.x, content.y} + moved, high = low + content.Size();
  return {_horizontal ? ::Overshoot(low.x, high.x, window.x, window.Right(), false) : 0,
          _vertical ? ::Overshoot(low.y, high.y, window.y, window.Top(), true) : 0};
}

void ScrollView::MoveContent(Vec2 by) {
  if (by == Vec2{}) return;
  RectLayout& rect = _content->MakeRect();
  rect.SetAnchoredPosition(rect.AnchoredPosition() + by);
}

void ScrollView::BeginDrag(const PointerEvent& event) {
  if (!_content || !GetObject().Rect()) return;
  _dragging = true;
  _speed = _movedSince = {};
  _grabbed = ScreenToObject(event.position, GetObject());
  _grabbedAt = _content->Position();
}

void ScrollView::Drag(const PointerEvent& event) {
  if (!_dragging || !_content) return;
  Vec2 wanted = _grabbedAt + ScreenToObject(event.position, GetObject()) - _grabbed;
  const Vec2 at = _content->Position();
  if (!_horizontal) wanted.x = at.x;
  if (!_vertical) wanted.y = at.y;
  const Vec2 past = Overshoot(wanted - at), window = GetObject().Rect()->Size();
  const Vec2 moved =
      wanted - past + Vec2{Softened(past.x, window.x), Softened(past.y, window.y)} - at;
  MoveContent(moved);
  _movedSince += moved;
}

void ScrollView::EndDrag(const PointerEvent&) {
  _dragging = false;
}

void ScrollView::Scroll(const PointerEvent& event) {
  if (!_content || !GetObject().Rect()) return;
  const Vec2 by =
      _vertical ? Vec2{0, -event.wheel * kWheelStep} : Vec2{event.wheel * kWheelStep, 0};
  MoveContent(by - Overshoot(by));
  _speed = {};
}

void ScrollView::LateStep(float) {
  const float seconds = GameClock().UnscaledDelta();
  if (!_content || !GetObject().Rect() || seconds <= 0) return;
  if (_dragging || _movedSince != Vec2{}) {
    // The speed on release is that of the last few frames.
    _speed = Lerp(_speed, _movedSince / seconds, std::min(1.0f, seconds * 18));
    _movedSince = {};
  }
  if (!_dragging) {
    if (GameInput().Pressed() && IsTouched()) {
      // A press that stops a scrolling list isn't meant for the button under it.
      if (_speed.Length() > kRunning) ThePointer().LetGo(0);
      _speed = {};
    }
    const Vec2 past = Overshoot({});
    const auto run = [&](float& speed, float overshoot) {
      speed *= std::exp(-(overshoot != 0 ? kReturn * 1.5f : kSlowing) * seconds);
      if (std::abs(speed) < kSlowest) speed = 0;
      const float back = std::abs(overshoot) < 0.2f ? 1 : 1 - std::exp(-kReturn * seconds);
      return speed * seconds - overshoot * back;
    };
    MoveContent({run(_speed.x, past.x), run(_speed.y, past.y)});
  }
  ShowThumb();
  if (_onChange.empty()) return;
  const Vec2 place = Place();
  if (place == _lastPlace) return;
  _lastPlace = place;
  const auto calls = _onChange;
  for (const auto& call : calls) call(place);
}

// True even for a touch on one of the buttons in it.
bool ScrollView::IsTouched() const {
  const Object* touched = FindUnderPointer(GameInput().Position()).object;
  return touched && touched->IsBelow(&GetObject());
}

void ScrollView::ShowThumb() {
  if (!_thumb) return;
  const Vec2 window = GetObject().Rect()->Size(), content = ContentRect().Size(), place = Place();
  const float seen = _vertical ? window.y / content.y : window.x / content.x;
  _thumb->SetStateTint({1, 1, 1, seen < 1 ? 1.0f : 0.0f});
  const float size = _thumbGrows ? std::clamp(seen, kSmallestThumb, 1.0f) : kSmallestThumb;
  const float from = (1 - size) * (_vertical ? place.y : place.x);
  RectLayout& rect = _thumb->GetObject().MakeRect();
  rect.SetAnchors(_vertical ? Vec2{0, from} : Vec2{from, 0},
                  _vertical ? Vec2{1, from + size} : Vec2{from + size, 1});
  rect.SetSizeDelta({});
  rect.SetAnchoredPosition({});
}

Vec2 ScrollView::Place() const {
  if (!_content || !GetObject().Rect()) return {};
  const Rect window = GetObject().Rect()->Local(), content = ContentRect();
  const auto share = [](float hidden, float all, float whenAllFits) {
    return all > 0 ? std::clamp(hidden / all, 0.0f, 1.0f) : whenAllFits;
  };
  return {share(window.x - content.x, content.w - window.w, 0),
          share(window.y - content.y, content.h - window.h, 1)};
}

void ScrollView::SetPlace(Vec2 place) {
  if (!_content || !GetObject().Rect()) return;
  const Rect window = GetObject().Rect()->Local(), content = ContentRect();
  Vec2 by{window.x - content.x - place.x * (content.w - window.w),
          window.y - content.y - place.y * (content.h - window.h)};
  if (!_horizontal) by.x = 0;
  if (!_vertical) by.y = 0;
  MoveContent(by - Overshoot(by));
  _speed = {};
}
