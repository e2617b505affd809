/*
 * Chooses how much of the valley the camera shows, glides it between shots and lets a drag move
 * it. The size follows from the screen's shape and is divided by a zoom that GlideTo animates;
 * UpdateSize applies both in every Step. CloseUpOf and OnCanvasIn only calculate, so a caller can
 * plan for a shot before the glide begins.
 */
#include "village/scene/village_camera.h"

#include <algorithm>

#include "app/ui_consts.h"
#include "engine/drawing/camera.h"
#include "engine/machine/input.h"
#include "engine/machine/platform.h"
#include "engine/scene/object.h"
#include "engine/time/tween.h"
#include "ui/pieces/canvas_places.h"

namespace {

constexpr Vec2 kValley{25.8f, 18};  // size of its picture in world units: there is no more to see

float HorizontalResolution(float aspect) {
  if (aspect >= 2.3f) return 2048;
  if (aspect >= 1.9f) return 2240;
  if (aspect >= 1.7f) return 1920;
  return static_cast<double>(aspect) >= 1.3 ? 2048 : 2240;
}

}  // namespace

float VillageCameraSize(Vec2 screen) {
  constexpr Vec2 kDesign = UIConsts::DESIGN_RESOLUTION;
  const float aspect = screen.x / screen.y;
  const float extra = std::max(0.0f, aspect * kDesign.y - kDesign.x) / 2;
  const float wanted = (extra + HorizontalResolution(aspect)) / aspect / 200;
  // At an aspect of 2 the caps are 9 by height and 25.8 / 2 / 2 = 6.45 by width, so the width's
  // cap is the tighter one.
  return std::min({wanted, kValley.y / 2, kValley.x / aspect / 2});
}

void VillageCameraScaller::UpdateSize() {
  Get<Camera>()->SetSize(VillageCameraSize(TheDevice().ScreenSize()) / _zoom);
}

void VillageCameraScaller::GlideTo(Shot shot) {
  constexpr float kTime = 0.5f;
  CancelTweens(&GetObject());
  MoveTo(&GetObject(), shot.place, kTime).Curve(Ease::InOutSine);
  ChangeValue(&GetObject(), _zoom, shot.zoom, kTime, [this](float value) {
    _zoom = value;
  }).Curve(Ease::InOutSine);
}

VillageCameraScaller::Shot VillageCameraScaller::CloseUpOf(const Rect& part) const {
  constexpr float kClosest = 1.4f, kMargin = 2.5f;  // the margin is for pictures at the edges
  constexpr float kAboveMiddle = 0.25f;             // its card will open below
  const Vec2 screen = TheDevice().ScreenSize();
  const float height = VillageCameraSize(screen), width = height * screen.x / screen.y;
  const float fitting = std::min(2 * width / (part.w + kMargin), 2 * height / (part.h + kMargin));
  // With a half view of 10 by 5, a part 10 wide and 2.5 high would fit at min(20 / 12.5, 10 / 5) =
  // 1.6, which is cut to 1.4.
  const float zoom = std::clamp(fitting, 1.0f, kClosest);
  const Vec2 seen = Vec2{width, height} / zoom, room = kValley / 2 - seen;
  const Vec2 place =
      part.Center() - GetObject().Parent()->WorldPosition() - Vec2{0, kAboveMiddle * seen.y};
  return {{std::clamp(place.x, -room.x, room.x), std::clamp(place.y, -room.y, room.y)}, zoom};
}

Vec2 VillageCameraScaller::OnCanvasIn(Shot shot, Vec2 world) const {
  const Vec2 middle = GetObject().Parent()->WorldPosition() + shot.place;
  // The difference cancels the camera's present place, and the ratio corrects its present zoom:
  // 100 units off the middle at zoom 1 become 140 at 1.4.
  return (WorldOnCanvas(world) - WorldOnCanvas(middle)) * (shot.zoom / _zoom);
}

void CameraInputMover::Step(float) {
  const Input& input = GameInput();
  if (input.Pressed()) _grip = Grip{input.Position(), GetObject().Position()};
  if (!_grip) return;
  const Vec2 dragged = input.Position() - _grip->pointer, screen = TheDevice().ScreenSize();
  // Measured from the grip, not from the last frame, so no error adds up. The minus sign makes the
  // ground follow the pointer.
  GetObject().SetPosition(_grip->camera -
                          Vec2{dragged.x / screen.x, dragged.y / screen.y} * _panSpeed);
  if (input.Released()) _grip.reset();
}
