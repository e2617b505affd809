#include "board/view/block_opening.h"

#include <algorithm>
#include <cmath>

#include "engine/basics/random.h"
#include "engine/time/tween.h"

namespace {

constexpr float kFadeTime = 0.5f;

using Pieces = std::vector<Object*>;

Rect BoundsOf(const Pieces& pieces) {
  Vec2 from = pieces.front()->Position(), to = from;
  for (const Object* piece : pieces) {
    const Vec2 at = piece->Position();
    from = {std::min(from.x, at.x), std::min(from.y, at.y)};
    to = {std::max(to.x, at.x), std::max(to.y, at.y)};
  }
  return {from.x, from.y, to.x - from.x, to.y - from.y};
}

// Before the way comes, there is light behind an opened gate, and whatever falls has begun to fall.
float GroundStays(Opening how) {
  if (how == Opening::SwingsApart) return 0.45f;
  return how == Opening::Crumbles || how == Opening::FallsOver ? 0.3f : 0;
}

void FadeAway(Object* piece, float delay, float seconds, PicturePool& pool) {
  FadeTo(piece, 0, seconds).Delay(delay).Then([&pool, gone = Ref<Object>(piece)] {
    pool.Release(gone.Get());
  });
}

// Stones break out of the heap, the lowest first, and tumble down.
void Crumble(const Pieces& things, PicturePool& pool) {
  constexpr float kFallTime = 0.65f, kDepth = 1.6f, kDelayPerRow = 0.1f, kScatter = 0.5f;
  const Rect bounds = BoundsOf(things);
  Random& chance = GameRandom();
  for (Object* thing : things) {
    const Vec2 at = thing->Position();
    const float delay = (at.y - bounds.y) * kDelayPerRow + chance.Range(0.0f, 0.1f);
    MoveTo(thing, at + Vec2{chance.Range(-kScatter, kScatter), -kDepth}, kFallTime)
        .Delay(delay)
        .Curve(Ease::InBack);
    RotateTo(thing, chance.Range(-70.0f, 70.0f), kFallTime).Delay(delay).Curve(Ease::InQuad);
    FadeAway(thing, delay + kFallTime * 0.6f, kFallTime * 0.4f, pool);
  }
}

// Cut off at the foot: each leans, falls on its side, bounces once and is gone.
void FallOver(const Pieces& things, PicturePool& pool) {
  constexpr float kFallTime = 0.6f, kRest = 0.1f, kDelayPerColumn = 0.05f, kAngle = 82;
  const Rect bounds = BoundsOf(things);
  for (Object* thing : things) {
    const Vec2 at = thing->Position();
    const float delay = (at.x - bounds.x) * kDelayPerColumn;
    const float side = at.x < bounds.Center().x ? 1 : -1;
    RotateTo(thing, side * kAngle, kFallTime).Delay(delay).Curve(Ease::InBack);
    FadeAway(thing, delay + kFallTime + kRest, 0.25f, pool);
  }
}

// The wings of a door, seen from the front, turn on their hinges and swing back a little.
void SwingApart(const Pieces& wings, PicturePool& pool) {
  constexpr float kSwingTime = 0.5f, kOpen = 0.12f, kStay = 0.15f;
  for (Object* wing : wings) {
    const Vec2 scale = wing->Scale();
    ScaleTo(wing, {scale.x * kOpen, scale.y}, kSwingTime).Curve(Ease::OutBack);
    ChangeValue(wing, 1, 0.45f, kSwingTime, [shaded = Ref(wing)](float light) {
      if (shaded) SetShownColor(*shaded, {light, light, light});  // its inner edge lies in the dark
    });
    FadeAway(wing, kSwingTime + kStay, 0.2f, pool);
  }
}

// Planks and stones drop into their places from left to right.
void Build(const Pieces& pieces) {
  constexpr float kDropTime = 0.45f, kHeight = 0.35f, kDelayPerColumn = 0.16f;
  if (pieces.empty()) return;
  const Rect bounds = BoundsOf(pieces);
  for (Object* piece : pieces) {
    const Vec2 at = piece->Position();
    const float delay = (at.x - bounds.x) * kDelayPerColumn;
    SetShownColor(*piece, {1, 1, 1, 0});
    piece->SetPosition(at + Vec2{0, kHeight});
    FadeTo(piece, 1, kDropTime / 3).Delay(delay);
    MoveTo(piece, at, kDropTime).Delay(delay).Curve(Ease::OutBack);
  }
}

// A lid gives way a little, then flies up, and stands open with a swing. What it hid leaps up.
void Spring(const Pieces& closed, const Pieces& open, PicturePool& pool) {
  constexpr float kDipTime = 0.12f, kDip = 0.06f, kLiftTime = 0.2f, kSwingTime = 0.38f;
  for (Object* lid : closed) {
    const Vec2 at = lid->Position(), scale = lid->Scale();
    MoveTo(lid, at - Vec2{0, kDip}, kDipTime).Curve(Ease::OutQuad).Then([=, &pool, lid = Ref(lid)] {
      if (!lid) return;
      MoveTo(lid.Get(), at, kLiftTime);
      ScaleTo(lid.Get(), {scale.x, 0}, kLiftTime).Curve(Ease::InQuad).Then([&pool, lid] {
        pool.Release(lid.Get());
      });
    });
  }
  for (Object* part : open) {
    const Vec2 scale = part->Scale();
    part->SetScale({scale.x, 0});
    ScaleTo(part, scale, kSwingTime).Delay(kDipTime + kLiftTime).Curve(Ease::OutBack);
  }
}

}  // namespace

void Fell(Opening how, const Pieces& things, PicturePool& pool) {
  if (things.empty()) return;
  how == Opening::Crumbles ? Crumble(things, pool) : FallOver(things, pool);
}

void PlayOpening(Opening how, const Block& before, const Block& after, PicturePool& pool) {
  for (Object* piece : before.ground) {
    // A chest stays where it is: only its lid moves.
    how == Opening::SpringsOpen ? pool.Release(piece)
                                : FadeAway(piece, GroundStays(how), kFadeTime, pool);
  }
  switch (how) {
    case Opening::Crumbles:
    case Opening::FallsOver:
      return Fell(how, before.things, pool);
    case Opening::SwingsApart:
      return SwingApart(before.things, pool);
    case Opening::SpringsOpen:
      return Spring(before.things, after.things, pool);
    case Opening::IsBuilt:
      Build(after.ground);
      break;
    default:
      break;
  }
  for (Object* thing : before.things) FadeAway(thing, 0, kFadeTime, pool);
}
