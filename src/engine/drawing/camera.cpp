/*
 * Converts between world, pixel and screen points for a view centred on the camera's object, and
 * keeps the effects applied to its picture. WorldToPixels is the base of the other conversions,
 * which use it or its inverse.
 */
#include "engine/drawing/camera.h"

#include "engine/drawing/stage.h"
#include "engine/machine/platform.h"
#include "engine/scene/object.h"

void Camera::Enabled() {
  TheStage().Add(*this);
}

void Camera::Disabled() {
  TheStage().Remove(*this);
}

void Camera::Fields(FieldVisitor& field) {
  field("Size", _size);
}

void Camera::AddEffect(Ref<Component> owner, Effect effect) {
  _effects.push_back({std::move(owner), std::move(effect)});
}

void Camera::ShowEffect(std::size_t index, Painter& painter, const TextureRef& picture) const {
  _effects[index].show(painter, picture);
}

void Camera::DropOldEffects() {
  std::erase_if(_effects, [](const OwnedEffect& effect) { return !effect.owner; });
}

Matrix Camera::WorldToPixels() const {
  // Uses the object's position and rotation, but not its scale.
  const Matrix& object = GetObject().ToWorld();
  const float length = std::hypot(object.a, object.b);
  // Dividing by the length removes the scale from the rotation; an object scaled to 0 is treated
  // as not rotated.
  const float c = length > 0 ? object.a / length : 1, s = length > 0 ? object.b / length : 0;
  const Matrix toView = Matrix{c, s, -s, c, object.tx, object.ty}.Inverse();
  const Vec2 screen = TheDevice().ScreenSize();
  // A screen 1080 pixels high with size 5.4 gives 100 pixels per unit. The negative scale below
  // turns y around, as pixels count downwards.
  const float scale = screen.y / (2 * _size);
  return Matrix{scale, 0, 0, -scale, screen.x / 2, screen.y / 2} * toView;
}

Vec2 Camera::WorldToScreen(Vec2 world) const {
  const Vec2 pixel = WorldToPixels().Apply(world);
  return {pixel.x, TheDevice().ScreenSize().y - pixel.y};
}

Vec2 Camera::ScreenToWorld(Vec2 screen) const {
  return WorldToPixels().Inverse().Apply({screen.x, TheDevice().ScreenSize().y - screen.y});
}

Rect Camera::View() const {
  const Vec2 screen = TheDevice().ScreenSize();
  // For a rotated camera this is the upright box around the view, larger than what is seen.
  return BoundsOf({0, 0, screen.x, screen.y}, WorldToPixels().Inverse());
}

Camera* Camera::Main() {
  const std::vector<Camera*>& cameras = TheStage().Cameras();
  for (Camera* camera : cameras) {
    if (camera->GetObject().Tag() == "MainCamera") return camera;
  }
  return cameras.empty() ? nullptr : cameras.front();
}
