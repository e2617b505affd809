#include "board/view/tile_area_clip.h"

#include <algorithm>

#include "engine/drawing/drawable.h"
#include "engine/scene/object.h"
#include "engine/time/tween.h"

void TileAreaClip::Created() {
  On("ShowAll", [this] { ShowAll(); });
  const auto* renderer = Get<SpriteRenderer>();
  if (!renderer || !renderer->GetSprite()) return;
  const auto marginOf = [](float pixels) {
    constexpr float kShown = 64;
    return std::max(0.0f, (1 - kShown / pixels) / 2);
  };
  const Vec2 size = renderer->GetSprite()->size;
  SetMargin({marginOf(size.x), marginOf(size.y)});
}

void TileAreaClip::ShowAll() {
  constexpr float kTime = 0.2f;
  ChangeValue(&GetObject(), 1, 0, kTime,
              [this, from = _margin](float share) { SetMargin(from * share); });
}

void TileAreaClip::SetMargin(Vec2 margin) {
  _margin = margin;
  if (auto* renderer = Get<SpriteRenderer>()) {
    renderer->SetClip({margin.x, margin.y, 1 - 2 * margin.x, 1 - 2 * margin.y});
  }
}
