/*
 * Fades out the plants on the board's edge where a dock covers them, and fades them in again when
 * it no longer does. LateStep turns docks and plants into rectangles in the world, so that the two
 * can be compared.
 */
#include "hud/widgets/rim_plants.h"

#include <algorithm>

#include "engine/drawing/camera.h"
#include "engine/drawing/drawable.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/canvas.h"

namespace {

Rect InWorld(const Object& dock) {
  constexpr Vec2 kMargin{10, 10};  // transparent edge of its picture
  const auto toWorld = [&dock](Vec2 corner) {
    return Camera::Main()->ScreenToWorld(ObjectToScreen(corner, dock));
  };
  const Rect place = dock.Rect()->Local();
  // The margin comes off at both corners: a dock of 100 by 60 counts as 80 by 40.
  const Vec2 from = toWorld(Vec2{place.x, place.y} + kMargin);
  const Vec2 size = toWorld(Vec2{place.Right(), place.Top()} - kMargin) - from;
  return {from.x, from.y, size.x, size.y};
}

Rect InWorld(const SpriteRenderer& plant) {
  const Sprite& sprite = *plant.GetSprite();
  // Measured from the pivot and limited to the drawn part, so empty borders of the sprite don't
  // count.
  const Vec2 corner = Vec2{sprite.drawn.x, sprite.drawn.y} - sprite.pivot * sprite.size;
  const Rect drawn{corner.x / 100, corner.y / 100, sprite.drawn.w / 100, sprite.drawn.h / 100};
  return BoundsOf(drawn, plant.GetObject().ToWorld());
}

}  // namespace

void RimPlants::LateStep(float seconds) {
  constexpr float kFadeTime = 0.2f;
  const Object* board = Scenes().Find("/Board");
  if (!board || !Camera::Main()) return;
  std::vector<Rect> docks;
  for (const auto name : {"RuneBar", "LevelCompletionBar", "ScoreDock"}) {
    const Object* dock = GetObject().Find(name);  // the score moves on to the window of a win
    if (dock && dock->IsActive()) docks.push_back(InWorld(*dock));
  }
  for (const auto& picture : board->Children()) {
    auto* plant = picture->IsActive() ? picture->Get<SpriteRenderer>() : nullptr;
    if (!plant || plant->SortingLayer() != "Edges_embelishments" || !plant->GetSprite()) continue;
    const Rect place = InWorld(*plant);
    const bool isCut =
        std::ranges::any_of(docks, [&](const Rect& dock) { return dock.Overlaps(place); });
    const float change = isCut ? -seconds : seconds;
    // A full fade takes 0.2 seconds, so a step of 0.05 changes the alpha by 0.25.
    plant->SetAlpha(std::clamp(plant->Tint().a + change / kFadeTime, 0.0f, 1.0f));
  }
}
