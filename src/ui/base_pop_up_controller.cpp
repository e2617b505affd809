#include "ui/base_pop_up_controller.h"

#include <cmath>

#include "app/ui_consts.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/canvas.h"

namespace {

// Along one axis, for a pop-up that extends `reach` to both sides.
float KeepBetween(float position, float reach, float room, float margin) {
  const float high = position + reach, low = position - reach;
  if (high > room / 2) position += room / 2 - high - margin;
  if (low < -room / 2) position += std::abs(low) - room / 2 + margin;
  return position;
}

}  // namespace

Vec2 KeepOnCanvas(Vec2 position, Vec2 size, Vec2 pivot, Vec2 canvas, Vec2 margin) {
  return {KeepBetween(position.x, 1.5f * size.x * pivot.x, canvas.x, margin.x),
          KeepBetween(position.y, size.y * pivot.y, canvas.y, margin.y)};
}

void BasePopUpController::Created() {
  GetObject().MakeRect();
}

Vec2 BasePopUpController::UiCorrect(Vec2 position) {
  RectLayout& rect = *GetObject().Rect();
  rect.SetAnchoredPosition(position);
  const Canvas* canvas = GetObject().GetInParents<Canvas>();
  if (!canvas) return position;
  return KeepOnCanvas(position, rect.Size(), rect.Pivot(), canvas->Size(), {uiX, uiY});
}

void BasePopUpController::Show(Vec2) {
  Reset();
  SetActive(true);
  GetObject().Rect()->SetAnchoredPosition(UIConsts::START_POSITION);
  MoveAnchoredTo(&GetObject(), UIConsts::STOP_POSITION, UIConsts::SHOW_TWEEN_TIME)
      .Curve(UIConsts::SHOW_EASE)
      .Delay(UIConsts::SHOW_DELAY_TIME);
}

void BasePopUpController::Hide() {
  MoveAnchoredTo(&GetObject(), UIConsts::START_POSITION, UIConsts::HIDE_TWEEN_TIME)
      .Curve(UIConsts::HIDE_EASE)
      .Then([this] { SetActive(false); });
}
