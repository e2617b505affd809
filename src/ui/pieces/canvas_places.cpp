/*
 * Converts places between objects, the world, the screen and the canvas. Objects below the canvas
 * are converted by matrices alone, others by way of the screen. Without a canvas the conversions
 * give zero and MoveOnCanvas() does nothing.
 */
#include "ui/pieces/canvas_places.h"

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/canvas.h"
#include "ui/base_ui_controller.h"

namespace {

const Canvas* TheCanvas() {
  const Object* object = UICanvas();
  return object ? object->Get<Canvas>() : nullptr;
}

Vec2 OnCanvas(Vec2 local, const Object& object) {
  const Canvas* canvas = TheCanvas();
  if (!canvas) return {};
  // The canvas may not have followed its camera yet in this frame.
  if (object.IsBelow(UICanvas())) {
    // From the object to the world, then into the canvas. The camera isn't involved, so its
    // movement in this frame can't shift the result.
    return (UICanvas()->ToWorld().Inverse() * object.ToWorld()).Apply(local);
  }
  return canvas->ScreenToCanvas(ObjectToScreen(local, object));
}

}  // namespace

Object* UICanvas() {
  return Scenes().Find("/UICanvas");
}

Vec2 HalfCanvas() {
  const Canvas* canvas = TheCanvas();
  // The design resolution stands in when there is no canvas.
  return (canvas ? canvas->Size() : UIConsts::DESIGN_RESOLUTION) / 2;
}

Vec2 WorldOnCanvas(Vec2 world) {
  const Canvas* canvas = TheCanvas();
  const Camera* camera = Camera::Main();
  return canvas && camera ? canvas->ScreenToCanvas(camera->WorldToScreen(world)) : Vec2{};
}

Vec2 PlaceOnCanvas(const Object& object) {
  return OnCanvas({}, object);
}

Rect BoundsOnCanvas(const Object& object) {
  const auto* sprite = object.Get<SpriteRenderer>();
  const Rect area = object.Rect() ? object.Rect()->Local() : sprite ? sprite->Area() : Rect{};
  const Vec2 a = OnCanvas({area.x, area.y}, object);
  const Vec2 b = OnCanvas({area.Right(), area.Top()}, object);
  // A mirrored object swaps its corners, so they are sorted here: x values of 5 and -3 give a left
  // edge of -3 and a width of 8.
  return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

void MoveOnCanvas(Object& object, Vec2 place) {
  const Canvas* canvas = TheCanvas();
  const Object* parent = object.Parent();
  if (!canvas || !parent) return;
  object.SetPosition(parent->IsBelow(UICanvas())
                         ? (parent->ToWorld().Inverse() * UICanvas()->ToWorld()).Apply(place)
                         : ScreenToObject(canvas->CanvasToScreen(place), *parent));
}

void PutBelowWindows(Object& child) {
  // Going last first keeps the indices below right. From [child, A, window] this makes [A, window,
  // child], and taking the window's index 1 gives [A, child, window].
  child.MoveToFront();
  for (const auto& sibling : child.Parent()->Children()) {
    const auto* window = sibling->Get<BaseUIController>();
    // Passes over whatever isn't an open window, and the base window too, so the child ends up
    // above that one.
    if (!window || !sibling->IsActive() || GameManager::Flow().BaseWindow == sibling.get() ||
        !GameManager::Flow().IsWindowOpened(window->FormID)) {
      continue;
    }
    // Stops at the lowest open window; the list being walked has just been reordered.
    return child.SetSiblingIndex(sibling->SiblingIndex());
  }
}
