#include "app/helpers.h"

#include <cmath>

#include "engine/machine/platform.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/image.h"

bool HelperFunctions::GetEventWithChance(int percent, Random& random) {
  return random.Range(1, 100) < percent;
}

namespace {

float Duration(float from, float to, float seconds, FadeTime time) {
  return time == FadeTime::Remaining ? seconds * std::abs(to - from) : seconds;
}

Tween FadeGroup(CanvasGroup& group, float to, float seconds, FadeTime time) {
  return FadeGroupTo(&group.GetObject(), to, Duration(group.Alpha(), to, seconds, time));
}
Tween FadeImage(Image& image, float to, float seconds, FadeTime time) {
  return FadeTo(&image.GetObject(), to, Duration(image.Tint().a, to, seconds, time));
}

}  // namespace

Tween Helpers::FadeInCanvasGroup(CanvasGroup& group, float seconds, FadeTime time) {
  return FadeGroup(group, 1, seconds, time);
}
Tween Helpers::FadeOutCanvasGroup(CanvasGroup& group, float seconds, FadeTime time) {
  return FadeGroup(group, 0, seconds, time).Unscaled();
}
Tween Helpers::FadeInImage(Image& image, float seconds, FadeTime time) {
  return FadeImage(image, 1, seconds, time);
}
Tween Helpers::FadeOutImage(Image& image, float seconds, FadeTime time) {
  return FadeImage(image, 0, seconds, time);
}
Tween Helpers::FadeOutSprite(Object& sprite, float seconds) {
  return ColorTo(&sprite, {1, 1, 1, 0}, seconds);
}

Tween Helpers::FadeInSprite(Object& sprite, float seconds) {
  return FadeTo(&sprite, 1, seconds).Then([&sprite] { SetShownColor(sprite, {}); });
}

Rect GetScreenRect(const Object& element, const Canvas& canvas) {
  const Rect local = element.Rect()->Local();
  const Matrix toCanvas = canvas.GetObject().ToWorld().Inverse() * element.ToWorld();
  const Vec2 upperLeft = canvas.CanvasToScreen(toCanvas.Apply({local.x, local.Top()}));
  const Vec2 lowerRight = canvas.CanvasToScreen(toCanvas.Apply({local.Right(), local.y}));
  const auto height = static_cast<float>(TheDevice().screenHeight);
  return {upperLeft.x, height - upperLeft.y, lowerRight.x - upperLeft.x,
          upperLeft.y - lowerRight.y};
}
