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

void FadeAway(Object* piece, float delay, float seconds, PicturePool& pool) {
  FadeTo(piece, 0, seconds).Delay(delay).Then([&pool, gone = Ref<Object>(piece)] {
    pool.Release(gone.Get());
  });
}

// Stones break out of the wall, the lowest first, and tumble down.
void Crumble(const Pieces& pieces, PicturePool& pool) {
  constexpr float kFallTime = 0.65f, kDepth = 2.2f, kDelayPerRow = 0.16f, kScatter = 0.5f;
  const Rect bounds = BoundsOf(pieces);
  Random& chance = GameRandom();
  for (Object* piece : pieces) {
    const Vec2 at = piece->Position();
    const float delay = (at.y - bounds.y) * kDelayPerRow + chance.Range(0.0f, 0.15f);
    MoveTo(piece, at + Vec2{chance.Range(-kScatter, kScatter), -kDepth}, kFallTime)
        .Delay(delay)
        .Curve(Ease::InQuad);
    RotateTo(piece, piece->Rotation() + chance.Range(-120.0f, 120.0f), kFallTime).Delay(delay);
    FadeAway(piece, delay + kFallTime / 2, kFallTime / 2, pool);
  }
}

// Cut through, all sinks to the ground, one column after the other.
void FallOver(const Pieces& pieces, PicturePool& pool) {
  constexpr float kFallTime = 0.7f, kDelayPerColumn = 0.11f, kAngle = -75, kSink = 0.7f;
  const Rect bounds = BoundsOf(pieces);
  for (Object* piece : pieces) {
    const Vec2 at = piece->Position();
    const float delay = (at.x - bounds.x) * kDelayPerColumn;
    MoveTo(piece, at + Vec2{kSink / 2, -kSink}, kFallTime).Delay(delay).Curve(Ease::InQuad);
    RotateTo(piece, piece->Rotation() + kAngle, kFallTime).Delay(delay).Curve(Ease::InQuad);
    FadeAway(piece, delay + kFallTime * 0.4f, kFallTime * 0.6f, pool);
  }
}

// Two wings, seen from the front: each narrows toward its outer edge.
void SwingApart(const Pieces& pieces, PicturePool& pool) {
  constexpr float kSwingTime = 0.8f, kHalfCell = 0.38f;
  const Rect bounds = BoundsOf(pieces);
  for (Object* piece : pieces) {
    const bool isLeft = piece->Position().x < bounds.Center().x;
    const float hinge = isLeft ? bounds.x - kHalfCell : bounds.Right() + kHalfCell;
    MoveXTo(piece, hinge, kSwingTime).Curve(Ease::InOutSine);
    ScaleTo(piece, {0, piece->Scale().y}, kSwingTime).Curve(Ease::InOutSine);
    FadeAway(piece, kSwingTime * 0.8f, kSwingTime * 0.2f, pool);
  }
}

// Planks and stones drop into their places from left to right.
void Build(const Pieces& pieces) {
  constexpr float kDropTime = 0.45f, kHeight = 0.35f, kDelayPerColumn = 0.16f;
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

// The whole block leaps up and settles again.
void Spring(const Pieces& pieces) {
  constexpr float kTime = 0.6f, kLeap = 0.16f;
  const Vec2 middle = BoundsOf(pieces).Center();
  for (Object* piece : pieces) {
    const Vec2 home = piece->Position(), scale = piece->Scale();
    ChangeValue(piece, 0, 1, kTime, [=, leaping = Ref<Object>(piece)](float share) {
      const float size = 1 + kLeap * std::sin(share * kPi) * (1 - share);
      leaping->SetPosition(middle + (home - middle) * size);
      leaping->SetScale(scale * size);
    });
  }
}

}  // namespace

void PlayOpening(Opening how, const Pieces& before, const Pieces& after, PicturePool& pool) {
  if (before.empty() || after.empty()) return;
  switch (how) {
    case Opening::Crumbles:
      return Crumble(before, pool);
    case Opening::FallsOver:
      return FallOver(before, pool);
    case Opening::SwingsApart:
      return SwingApart(before, pool);
    case Opening::IsBuilt:
      Build(after);
      break;
    case Opening::SpringsOpen:
      Spring(after);
      break;
    default:
      break;
  }
  for (Object* piece : before) FadeAway(piece, 0, kFadeTime, pool);
}
