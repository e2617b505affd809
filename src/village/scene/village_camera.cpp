#include "village/scene/village_camera.h"

#include <algorithm>

#include "app/ui_consts.h"
#include "engine/drawing/camera.h"
#include "engine/machine/input.h"
#include "engine/machine/platform.h"
#include "engine/scene/object.h"

namespace {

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
  return (extra + HorizontalResolution(aspect)) / aspect / 200;
}

void VillageCameraScaller::UpdateSize() {
  Get<Camera>()->SetSize(VillageCameraSize(TheDevice().ScreenSize()));
}

void CameraInputMover::Step(float) {
  const Input& input = GameInput();
  if (input.Pressed()) _grip = Grip{input.Position(), GetObject().Position()};
  if (input.Released()) _grip.reset();
  if (!_grip) return;
  const Vec2 dragged = input.Position() - _grip->pointer, screen = TheDevice().ScreenSize();
  GetObject().SetPosition(_grip->camera -
                          Vec2{dragged.x / screen.x, dragged.y / screen.y} * _panSpeed);
}
