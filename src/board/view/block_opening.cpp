#include "board/view/block_opening.h"

#include <algorithm>

#include "engine/basics/random.h"
#include "engine/drawing/drawable.h"

namespace {

constexpr float kOpeningTime = 0.35f;  // from the first part's start to the last one's

float DelayOf(const BlockPart& part, float done) {
  return std::max(0.0f, part.Moment - done) * kOpeningTime;
}

float TimeOf(const PartMove& move) {
  return move.Seconds + move.Rest + move.Fade;
}

float ShareOf(float time, float of) {
  return of > 0 ? std::clamp(time / of, 0.0f, 1.0f) : static_cast<float>(time > 0);
}

// Shows a part as it is so many seconds after it began to leave.
std::function<void(float)> PosesOf(Object& picture, const BlockPart& part, const PartMove& move) {
  const Vec2 home = picture.Position(), size = picture.Scale();
  const float rotation = picture.Rotation();
  const bool isMirrored = size.x < 0;
  const float outward = (part.Moment < 0.5f) == isMirrored ? 1.0f : -1.0f;
  const float sideways = outward * (1 - GameRandom().Range(0.0f, move.Chance));
  return [=, picture = Ref(&picture)](float time) {
    if (!picture) return;
    const float way = Eased(move.Curve, ShareOf(time, move.Seconds));
    picture->SetPosition(home + Vec2{move.By.x * sideways, move.By.y} * way);
    picture->SetRotation(rotation - move.Turn * sideways * way);
    picture->SetScale(size * Lerp(Vec2{1, 1}, move.Size, way));
    const float light = Lerp(1.0f, move.Light, way);
    const float gone = ShareOf(time - move.Seconds - move.Rest, move.Fade);
    SetShownColor(*picture, {light, light, light, 1 - gone});
  };
}

}  // namespace

float BlockOpening::Come(Object& picture, const BlockPart& part, float done) {
  const PartMove* move = _parts.Moves.Find(part.Move);
  if (!move) return 0;
  const float delay = DelayOf(part, done), seconds = TimeOf(*move);
  const auto pose = PosesOf(picture, part, *move);
  pose(seconds);
  ChangeValue(&picture, seconds, 0, seconds, pose).Delay(delay);
  return delay + seconds;
}

void BlockOpening::Leave(Object& picture, const BlockPart& part, float done) {
  const PartMove* move = _parts.Moves.Find(part.Move);
  if (!move) return _pool.Release(&picture);
  const float delay = DelayOf(part, done), seconds = TimeOf(*move);
  _longest = std::max(_longest, delay + seconds);
  ChangeValue(&picture, 0, seconds, seconds, PosesOf(picture, part, *move))
      .Delay(delay)
      .Then([&pool = _pool, gone = Ref(&picture)] { pool.Release(gone.Get()); });
}

float BlockOpening::LeaveGround(const std::vector<Object*>& ground) {
  constexpr float kFadeTime = 0.3f;
  constexpr int kUnderParts = 500'000;
  const float stays = _longest / 2;
  for (Object* piece : ground) {
    piece->Get<SpriteRenderer>()->SetSortingOrder(kUnderParts);
    FadeTo(piece, 0, kFadeTime).Delay(stays).Then([&pool = _pool, gone = Ref(piece)] {
      pool.Release(gone.Get());
    });
  }
  return ground.empty() ? 0 : stays + kFadeTime;
}
