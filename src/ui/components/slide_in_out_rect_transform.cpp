#include "ui/components/slide_in_out_rect_transform.h"

#include "app/events/event_manager.h"
#include "app/safe_area.h"
#include "app/ui_consts.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/canvas.h"

std::span<const EnumName> NamesOf(SlideInOutRectTransform::SlideType) {
  static constexpr EnumName names[] = {
      {"None", -1}, {"Slide", 0}, {"Fade", 1}, {"SlideAndFade", 2}};
  return names;
}

void SlideInOutRectTransform::Fields(FieldVisitor& field) {
  field("SlideType", _slideType);
  field("SlideOutPosition", _slideOutPosition);
  field("NeedToCorrectPosBeforeSliding", _needToCorrectPosBeforeSliding);
}

void SlideInOutRectTransform::Created() {
  GetObject().MakeRect();
  _events.On(EventManager::OnSlideOutPanelsEvent,
             [this](const EventData& data) { data.Has("force") ? SlideOutAtOnce() : SlideOut(); });
  _events.On(EventManager::OnSlideInPanelsEvent, [this] {
    if (_slidedOut) SlideIn();
  });
}

bool SlideInOutRectTransform::Fades() const {
  return (_slideType == SlideType::Fade || _slideType == SlideType::SlideAndFade) &&
         Get<CanvasGroup>();
}

void SlideInOutRectTransform::RememberPlace() {
  bool comesIn = false;
  for (Tween& tween : std::exchange(_comingIn, {})) {
    comesIn |= tween.IsRunning();
    tween.Cancel();
  }
  if (comesIn) return;  // to the place that it knows
  _beforeSlideOutPosition = GetObject().Rect()->AnchoredPosition();
  if (Fades()) _beforeSlideInOutAlpha = Get<CanvasGroup>()->Alpha();
}

void SlideInOutRectTransform::SlideOutAtOnce() {
  if (!_slidedOut) {
    RememberPlace();
    const auto* safeArea = Get<CheckScreenSafeArea>();
    if (_needToCorrectPosBeforeSliding && safeArea) {
      _beforeSlideOutPosition += safeArea->GetOffsetForNotchedScreen();
    }
  }
  if (_slideType != SlideType::Fade) GetObject().Rect()->SetAnchoredPosition(_slideOutPosition);
  if (Fades()) Get<CanvasGroup>()->SetAlpha(0);
  _slidedOut = true;
}

void SlideInOutRectTransform::SlideOut() {
  if (_slidedOut) return;
  RememberPlace();
  if (Slides()) {
    MoveAnchoredTo(&GetObject(), _slideOutPosition, UIConsts::HIDE_TWEEN_TIME).Then([this] {
      _slidedOut = true;
    });
  }
  if (Fades()) {
    FadeGroupTo(&GetObject(), 0, UIConsts::HIDE_TWEEN_TIME).Then([this] { _slidedOut = true; });
  }
}

void SlideInOutRectTransform::SlideIn() {
  _slidedOut = false;
  const float seconds = UIConsts::SHOW_TWEEN_TIME;
  if (Slides()) {
    _comingIn.push_back(MoveAnchoredTo(&GetObject(), _beforeSlideOutPosition, seconds));
  }
  if (Fades()) _comingIn.push_back(FadeGroupTo(&GetObject(), _beforeSlideInOutAlpha, seconds));
}
