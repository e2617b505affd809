#include "ui/components/autosized_popup.h"

#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "engine/basics/log.h"
#include "engine/files/named_fields.h"
#include "engine/machine/input.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/time/tween.h"
#include "engine/ui/canvas.h"

namespace {

constexpr float kUnit = 100;          // canvas units in a world unit
constexpr float kLargestWidth = 600;  // of the text; then it wraps

// How far a box must move to be inside the room. If it is too large, its top left fits.
Vec2 WayInto(const Rect& room, const Rect& box) {
  return {std::max(std::min(0.0f, room.Right() - box.Right()), room.x - box.x),
          std::min(std::max(0.0f, room.y - box.y), room.Top() - box.Top())};
}

}  // namespace

void AutosizedPopup::Fields(FieldVisitor& field) {
  FIELDS(_text, _additionalWidth, _additionalHeight);
  FIELDS(ExtraDX, ExtraDY, DirectionX, DirectionY);
  FIELDS(_needResizing, IsLocked);
}

void AutosizedPopup::Created() {
  if (!Get<CanvasGroup>()) GetObject().AddComponent<CanvasGroup>();
  HidePopupForce();
  // One tooltip at a time.
  _events.On(EventManager::OnShowPopUpEvent, [this] { HidePopup(); });
  _events.On(EventManager::OnLocalizationLoadedEvent, [this] { RefreshText(); });
}

// ---- Text

void AutosizedPopup::SetText(std::string_view key) {
  _keys.clear();
  if (key.empty()) return SetFinishedText("");
  _keys.emplace_back(key);
  RefreshText();
}

void AutosizedPopup::SetPhrase(std::string_view item, std::string_view category) {
  _keys = {std::string(item), "Cat_" + std::string(category)};
  RefreshText();
}

void AutosizedPopup::SetFinishedText(std::string_view text) {
  _keys.clear();
  if (_text) _text->SetText(text);
  Resize();
}

void AutosizedPopup::RefreshText() {
  if (!_text) {
    LogError("the tooltip \"{}\" has no text", Name());
    return;
  }
  if (_keys.empty()) return;
  std::string text;
  for (const std::string& key : _keys) text += (text.empty() ? "" : "\n") + Localer::GetText(key);
  _text->SetText(text);
  Resize();
}

void AutosizedPopup::Resize() {
  if (!_needResizing || !_text) return;
  const Vec2 text = _text->PreferredSize(kLargestWidth);
  GetObject().MakeRect().SetSize({text.x + _additionalWidth, text.y + _additionalHeight});
}

// ---- Showing

void AutosizedPopup::ShowPopup() {
  if (!_text || _text->Text().empty()) return;
  SetActive(true);
  GetObject().MoveToFront();
  Position();
  CancelTweens(&GetObject());
  FadeGroupTo(&GetObject(), 1, (1 - Get<CanvasGroup>()->Alpha()) * SHOW_HIDE_SPEED);
}

void AutosizedPopup::HidePopup() {
  if (!IsActive()) return;
  CancelTweens(&GetObject());
  FadeGroupTo(&GetObject(), 0, Get<CanvasGroup>()->Alpha() * SHOW_HIDE_SPEED).Then([this] {
    SetActive(false);
  });
}

void AutosizedPopup::ShowPopupForce() {
  CancelTweens(&GetObject());
  Get<CanvasGroup>()->SetAlpha(1);
  SetActive(true);
}

void AutosizedPopup::HidePopupForce() {
  CancelTweens(&GetObject());
  Get<CanvasGroup>()->SetAlpha(0);
  SetActive(false);
}

void AutosizedPopup::Step(float) {
  if (UpdatePos) Position();
}

void AutosizedPopup::Position() {
  Object* parent = GetObject().Parent();
  const Canvas* canvas = GetObject().GetInParents<Canvas>();
  if (IsLocked || !parent || !canvas) return;
  const Vec2 size = GetObject().MakeRect().Size();
  const Vec2 offset{ExtraDX * kUnit + static_cast<float>(DirectionX) * size.x / 2,
                    ExtraDY * kUnit + static_cast<float>(DirectionY) * size.y / 2};
  const Vec2 place = ScreenToObject(GameInput().Position(), *parent) + offset;
  const Matrix fromCanvas = parent->ToWorld().Inverse() * canvas->GetObject().ToWorld();
  const Rect room = BoundsOf(canvas->GetObject().Rect()->Local(), fromCanvas);
  const Vec2 way = WayInto(room, {place.x - size.x / 2, place.y - size.y / 2, size.x, size.y});
  GetObject().SetPosition(place + way);
  if (const Object* tail = GetObject().Child("Tail")) {  // keeps pointing at its place
    const float reach = std::max(0.0f, size.x / 2 - tail->Rect()->Size().x);
    const float y = tail->Rect()->AnchoredPosition().y;
    tail->Rect()->SetAnchoredPosition({std::clamp(-way.x, -reach, reach), y});
  }
}
