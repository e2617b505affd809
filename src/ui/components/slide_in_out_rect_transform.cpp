/*
 * Slides or fades a panel away on one event and brings it back on another. SlideOut() remembers
 * the place and alpha to return to, SlideIn() uses them, and both leave the motion to GoTo().
 * _slidedOut changes as soon as a motion starts, so a repeated event doesn't overwrite what was
 * remembered.
 */
#include "ui/components/slide_in_out_rect_transform.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "app/safe_area.h"
#include "app/ui_consts.h"
#include "engine/files/named_fields.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/canvas.h"

std::span<const EnumName> NamesOf(SlideInOutRectTransform::SlideType) {
  static constexpr EnumName names[] = {
      {"None", -1}, {"Slide", 0}, {"Fade", 1}, {"SlideAndFade", 2}};
  return names;
}

void SlideInOutRectTransform::Fields(FieldVisitor& field) {
  FIELDS(_slideType, _slideOutPosition, _needToCorrectPosBeforeSliding);
}

void SlideInOutRectTransform::Created() {
  GetObject().MakeRect();
  _events.On(EventManager::OnSlideOutPanelsEvent, [this](const EventData& data) {
    const bool isForced = data.Has("force");
    SlideOut(isForced);
    if (!isForced) return;
    // A forced exit ends its tweens at once. This also finishes an ordinary slide-out that was
    // already under way, for which SlideOut() returned early.
    for (Tween& way : _ways) way.Cancel(Tween::Ending::Complete);
  });
  _events.On(EventManager::OnSlideInPanelsEvent, [this] { SlideIn(); });
}

bool SlideInOutRectTransform::Fades() const {
  return (_slideType == SlideType::Fade || _slideType == SlideType::SlideAndFade) &&
         Get<CanvasGroup>();
}

void SlideInOutRectTransform::SlideOut(bool isForced) {
  if (std::exchange(_slidedOut, true)) return;
  // While the panel is still coming in, its place and alpha are halfway values, so the ones
  // remembered earlier are kept.
  const bool isComingIn = std::ranges::any_of(_ways, &Tween::IsRunning);
  if (!isComingIn) {
    _beforeSlideOutPosition = GetObject().Rect()->AnchoredPosition();
    const auto* safeArea = Get<CheckScreenSafeArea>();
    if (isForced && _needToCorrectPosBeforeSliding && safeArea) {
      _beforeSlideOutPosition += safeArea->GetOffsetForNotchedScreen();
    }
    if (Fades()) _beforeSlideInOutAlpha = Get<CanvasGroup>()->Alpha();
  }
  GoTo(_slideOutPosition, 0, UIConsts::HIDE_TWEEN_TIME);
}

void SlideInOutRectTransform::SlideIn() {
  if (!std::exchange(_slidedOut, false)) return;
  GoTo(_beforeSlideOutPosition, _beforeSlideInOutAlpha, UIConsts::SHOW_TWEEN_TIME);
}

void SlideInOutRectTransform::GoTo(Vec2 place, float alpha, float seconds) {
  // Old tweens are cancelled first, or they would compete with the new ones for the same place and
  // alpha.
  for (Tween& way : std::exchange(_ways, {})) way.Cancel();
  if (Slides()) _ways.push_back(MoveAnchoredTo(&GetObject(), place, seconds));
  if (Fades()) _ways.push_back(FadeGroupTo(&GetObject(), alpha, seconds));
}
