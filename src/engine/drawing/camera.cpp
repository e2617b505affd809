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
  field("Layers", _layers);
  field("Order", _order);
  field("Background", _background);
}

void Camera::RenderOnce() {
  TheStage().RenderOnce(*this);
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

Vec2 Camera::TargetSize() const {
  if (_target) {
    return {static_cast<float>(_target->Width()), static_cast<float>(_target->Height())};
  }
  return {static_cast<float>(TheDevice().screenWidth),
          static_cast<float>(TheDevice().screenHeight)};
}

// World to pixels from the upper left corner of the target.
Matrix Camera::WorldToTarget() const {
  // The object's place and turn count, its scale does not.
  const Matrix& object = GetObject().ToWorld();
  const float length = std::hypot(object.a, object.b);
  const float c = length > 0 ? object.a / length : 1, s = length > 0 ? object.b / length : 0;
  const Matrix toView = Matrix{c, s, -s, c, object.tx, object.ty}.Inverse();
  const Vec2 target = TargetSize();
  const float scale = target.y / (2 * _size);
  return Matrix{scale, 0, 0, -scale, target.x / 2, target.y / 2} * toView;
}

Vec2 Camera::WorldToScreen(Vec2 world) const {
  const Vec2 pixel = WorldToTarget().Apply(world);
  return {pixel.x, TargetSize().y - pixel.y};
}

Vec2 Camera::ScreenToWorld(Vec2 screen) const {
  return WorldToTarget().Inverse().Apply({screen.x, TargetSize().y - screen.y});
}

Rect Camera::View() const {
  const Vec2 target = TargetSize();
  return BoundsOf({0, 0, target.x, target.y}, WorldToTarget().Inverse());
}

Camera* Camera::Main() {
  const std::vector<Camera*>& cameras = TheStage().Cameras();
  for (Camera* camera : cameras) {
    if (camera->GetObject().Tag() == "MainCamera") return camera;
  }
  return cameras.empty() ? nullptr : cameras.front();
}
