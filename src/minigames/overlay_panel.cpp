#include "minigames/overlay_panel.h"

#include "engine/time/tween.h"
#include "engine/ui/canvas.h"

void OverlayPanel::Open(Vec2 from) {
  if (_state != State::Hidden) return;
  _state = State::Opening;
  _from = from;
  Object* panel = GetObject().Child("Panel");
  panel->SetPosition(from);
  panel->SetScale(0);
  Get<CanvasGroup>()->SetAlpha(0);
  SetActive(true);
  Animate({}, 1, [this] { _state = State::Shown; });
}

void OverlayPanel::Close(std::function<void()> closed) {
  if (_state != State::Shown) return;
  _state = State::Closing;
  Animate(_from, 0, [this, closed = std::move(closed)] {
    CloseAtOnce();
    if (closed) closed();
  });
}

void OverlayPanel::CloseAtOnce() {
  CancelTweens(&GetObject());
  CancelTweens(GetObject().Child("Panel"));
  _state = State::Hidden;
  SetActive(false);
}

void OverlayPanel::Animate(Vec2 position, float size, std::function<void()> then) {
  constexpr float kTime = 0.4f;
  Object* panel = GetObject().Child("Panel");
  MoveTo(panel, position, kTime).Curve(Ease::InOutQuad);
  ScaleTo(panel, {size, size}, kTime).Curve(size > 0 ? Ease::OutBack : Ease::InOutQuad);
  FadeGroupTo(&GetObject(), size, kTime).Then(std::move(then));
}
