#include "board/view/block_opening.h"

#include <algorithm>

#include "engine/basics/random.h"
#include "engine/drawing/drawable.h"

namespace {

constexpr float kOpeningTime = 0.35f;  // from the first part's start to the last one's

float ShareOf(float time, float of) {
  return of > 0 ? std::clamp(time / of, 0.0f, 1.0f) : static_cast<float>(time > 0);
}

const Sprite* SpriteIn(const TilePicture& picture) {
  return picture.object->Get<SpriteRenderer>()->GetSprite().get();
}

// Returns a function that shows the part as it looks some seconds after it began to leave.
std::function<void(float)> PosesOf(const TilePicture& part, const PartMove& move, float middle) {
  constexpr float kMiddle = 0.05f;  // parts this near to the middle leave towards the far side
  const Vec2 home = part.object->Position(), size = part.object->Scale();
  const float rotation = part.object->Rotation(), beyond = size.x < 0 ? -1.0f : 1.0f;
  const float outward = (part.home.x - middle) * beyond < -kMiddle ? -beyond : beyond;
  const float sideways = outward * (1 - GameRandom().Range(0.0f, move.Chance));
  return [=, picture = part.object](float time) {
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

class Opening {
 public:
  Opening(float middle, const BlockParts& parts, PicturePool& pool)
      : _middle(middle), _parts(parts), _pool(pool) {}

  // Parts of both the old and the new picture stay; the others leave or arrive. Returns the
  // seconds until the last part has arrived.
  float Change(BlockChange& cell) {
    float seconds = 0;
    for (const TilePicture& now : cell.now) {
      const auto same = std::ranges::find_if(cell.before, [&now](const TilePicture& old) {
        return old.home == now.home && SpriteIn(old) == SpriteIn(now);
      });
      if (same != cell.before.end()) {
        _pool.Release(same->object.Get());
        cell.before.erase(same);
      } else if (now.blockPart) {
        seconds = std::max(seconds, Move(now, true, cell.done));
      }
    }
    for (const TilePicture& old : cell.before) {
      if (old.blockPart) _longest = std::max(_longest, Move(old, false, cell.done));
      if (!old.blockPart) _ground.push_back(old.object);
    }
    return seconds;
  }

  // The old ground stays above the new one, but below all parts, until most of them have left.
  // Returns the seconds until the new ground is visible.
  float LeaveGround() {
    constexpr float kFadeTime = 0.3f;
    constexpr int kUnderParts = 500'000;
    for (const Ref<Object>& piece : _ground) {
      piece->Get<SpriteRenderer>()->SetSortingOrder(kUnderParts);
      ReleaseAfter(FadeTo(piece.Get(), 0, kFadeTime).Delay(_longest / 2), piece);
    }
    return _ground.empty() ? 0 : _longest / 2 + kFadeTime;
  }

 private:
  float Move(const TilePicture& part, bool comes, float done) {
    const PartMove* move = _parts.Moves.Find(part.blockPart->Move);
    if (!move) {
      if (!comes) _pool.Release(part.object.Get());
      return 0;
    }
    const float seconds = move->Seconds + move->Rest + move->Fade, from = comes ? seconds : 0;
    const float delay = std::max(0.0f, part.blockPart->Moment - done) * kOpeningTime;
    const auto pose = PosesOf(part, *move, _middle);
    pose(from);
    const Tween way =
        ChangeValue(part.object.Get(), from, seconds - from, seconds, pose).Delay(delay);
    if (!comes) ReleaseAfter(way, part.object);
    return delay + seconds;
  }

  void ReleaseAfter(Tween way, const Ref<Object>& picture) {
    way.Then([&pool = _pool, picture] { pool.Release(picture.Get()); });
  }

  const float _middle;
  const BlockParts& _parts;
  PicturePool& _pool;
  std::vector<Ref<Object>> _ground;
  float _longest = 0;  // seconds that a part needs to leave
};

}  // namespace

std::vector<float> OpenBlock(std::vector<BlockChange> cells, float middle, const BlockParts& parts,
                             PicturePool& pool) {
  Opening opening(middle, parts, pool);
  std::vector<float> seconds;
  for (BlockChange& cell : cells) seconds.push_back(opening.Change(cell));
  const float groundTime = opening.LeaveGround();
  for (std::size_t i = 0; i < cells.size(); ++i) {
    if (std::ranges::none_of(cells[i].now, &TilePicture::blockPart)) seconds[i] = groundTime;
  }
  return seconds;
}
