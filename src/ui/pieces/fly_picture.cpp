/*
 * Flies a temporary picture across the canvas, shrinking it on the way, and destroys it on
 * arrival. The first FlyPicture() measures an existing picture and passes its sprite, size and
 * screen position to the second, which makes the flyer and starts the tweens. Places go through
 * screen coordinates, so picture and dock may lie under different parents.
 */
#include "ui/pieces/fly_picture.h"

#include <algorithm>

#include "app/consts.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/image.h"
#include "ui/pieces/canvas_places.h"

namespace {

constexpr int kAboveOtherEffects = 200;

Object* MakeFlyer(SpriteRef sprite, Vec2 size) {
  Object* flyer = Scenes().Add("FlyingPicture", UICanvas());
  flyer->MakeRect().SetSize(size);
  Canvas* sheet = flyer->AddComponent<Canvas>();
  sheet->SetOwnSorting(true);
  sheet->SetSortingLayer(Consts::SORTING_LAYER_UIEFFECTS);
  sheet->SetSortingOrder(kAboveOtherEffects);
  Image* image = flyer->AddComponent<Image>();
  image->SetSprite(std::move(sprite));
  image->SetKeepAspect(true);
  // Keeps the flyer from blocking presses on what lies beneath it.
  image->SetCatchesPointer(false);
  return flyer;
}

Vec2 MiddleOnScreen(const Object& object) {
  return ObjectToScreen(object.Rect() ? object.Rect()->Local().Center() : Vec2{}, object);
}

Vec2 OnCanvas(Vec2 screen) {
  const Object* canvas = UICanvas();
  return canvas ? ScreenToObject(screen, *canvas) : screen;
}

}  // namespace

Object* FlyPicture(const Object& picture, const Object* dock, Flight flight) {
  const Image* image = picture.Get<Image>();
  const Rect rect = picture.Rect() ? picture.Rect()->Local() : Rect{};
  // Two opposite corners are converted and subtracted, which carries the picture's scale on screen
  // over into canvas units.
  const Vec2 size = OnCanvas(ObjectToScreen({rect.Right(), rect.Top()}, picture)) -
                    OnCanvas(ObjectToScreen({rect.x, rect.y}, picture));
  return FlyPicture(image ? image->GetSprite() : nullptr, {std::abs(size.x), std::abs(size.y)},
                    MiddleOnScreen(picture), dock, std::move(flight));
}

Object* FlyPicture(SpriteRef sprite, Vec2 size, Vec2 screen, const Object* dock, Flight flight) {
  Object* flyer = MakeFlyer(std::move(sprite), size);
  const Vec2 from = OnCanvas(screen), to = dock ? OnCanvas(MiddleOnScreen(*dock)) : from;
  flyer->SetPosition(from);
  const auto step = [flyer, from, to, smallest = flight.smallest](float share) {
    flyer->SetPosition(from + (to - from) * share);
    // With a smallest of 0.3, the scale is 0.5 halfway and stays at 0.3 from a share of 0.7 on.
    flyer->SetScale(std::max(1 - share, smallest));
  };
  if (!dock) FadeTo(flyer, 0, flight.seconds).Delay(flight.delay);
  ChangeValue(flyer, 0, 1, flight.seconds, step)
      .Curve(flight.ease)
      .Delay(flight.delay)
      .Then([flyer, flight] {
        if (flight.fade > 0) FadeTo(flyer, 0, flight.fade);
        // The flyer lives on for the fade, but `arrived` runs as the fade begins, not after it.
        Scenes().Destroy(flyer, flight.fade);
        if (flight.arrived) flight.arrived();
      });
  return flyer;
}

Object* FindDock(std::string_view names) {
  Object* found = UICanvas();
  while (found && !names.empty()) {
    // "GemsPanel/GemIcon" is cut at 9, then the name and slash are dropped. The last name has no
    // slash, so min() takes the rest and leaves nothing. Empty names return the canvas itself.
    const std::size_t end = std::min(names.find('/'), names.size());
    found = found->Find(names.substr(0, end));
    names.remove_prefix(std::min(end + 1, names.size()));
  }
  return found;
}
