#include "story/tips/tutorial_fader_creator.h"

#include <algorithm>
#include <cstdint>

#include "app/ui_consts.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "engine/basics/lists.h"
#include "engine/basics/log.h"
#include "engine/machine/platform.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "ui/pieces/canvas_places.h"

namespace {

constexpr Color kNight{0.05f, 0.03f, 0.1f, 0};
constexpr float kDestroyDelay = 1.1f;

}  // namespace

// A pixel is as clear as the part of it that holes cover, so that adjacent holes leave no seam.
FaderMask::FaderMask(std::span<const Rect> holes) : _darkness(kWidth * kHeight, 1.0f) {
  for (const Rect& share : holes) {
    const Rect hole{share.x * kWidth, share.y * kHeight, share.w * kWidth, share.h * kHeight};
    const Rect cut = hole.Intersection({1, 1, kWidth - 1, kHeight - 1});
    for (int y = static_cast<int>(cut.y); y < kHeight && static_cast<float>(y) < cut.Top(); ++y) {
      for (int x = static_cast<int>(cut.x); x < kWidth && static_cast<float>(x) < cut.Right();
           ++x) {
        const Rect part = cut.Intersection({static_cast<float>(x), static_cast<float>(y), 1, 1});
        float& darkness = _darkness[static_cast<std::size_t>(y * kWidth + x)];
        darkness = std::max(0.0f, darkness - part.w * part.h);
      }
    }
  }
}

void TutorialFaderCreator::Created() {
  GetObject().MakeRect().Stretch();
  SetTint(kNight);
  _lesson.Take();
  _texture = MakeTexture(FaderMask::kWidth, FaderMask::kHeight);
}

void TutorialFaderCreator::ShowFaderOnObjects(const std::vector<Object*>& objects, float alpha) {
  _lit.insert(_lit.end(), objects.begin(), objects.end());
  Cut(Holes(Of::World));
  if (Holes(Of::All).empty()) {
    LogWarning("RemoveAbove arr empty");
    After(1, [this] { Hide(); });
  }
  _alpha = alpha;
}

void TutorialFaderCreator::Show() {
  if (!std::exchange(_isShowed, true)) {
    FadeTo(&GetObject(), _alpha, UIConsts::SHOW_TWEEN_TIME);
  }
}

void TutorialFaderCreator::Hide() {
  if (!CatchesPointer()) return;
  SetCatchesPointer(false);
  _lesson.Release();
  CancelTweens(&GetObject());
  FadeTo(&GetObject(), 0, UIConsts::HIDE_TWEEN_TIME).Then([this] { _lit.clear(); });
  Scenes().Destroy(&GetObject(), kDestroyDelay);
}

// The holes stay on their objects while the camera moves.
void TutorialFaderCreator::LateStep(float /*seconds*/) {
  std::vector<Rect> holes = Holes(Of::World);
  if (CatchesPointer() && holes != _holes) Cut(std::move(holes));
}

// Elements on a canvas are drawn over the darkness: only touches need holes for them.
std::vector<Rect> TutorialFaderCreator::Holes(Of objects) const {
  const Vec2 half = HalfCanvas(), toShare{0.5f / half.x, 0.5f / half.y};
  std::vector<Rect> holes;
  const auto light = [&](const Object& object) {
    const Rect bounds = BoundsOnCanvas(object);
    const Vec2 corner = (Vec2{bounds.x, bounds.y} + half) * toShare;
    const Vec2 size = bounds.Size() * toShare;
    if (size.x > 0) AddOnce(holes, {corner.x, corner.y, size.x, size.y});
  };
  for (const Ref<Object>& object : _lit) {
    if (!object || (objects == Of::World && object->GetInParents<Canvas>())) continue;
    light(*object);
    // Some buttons have a name or a lever that extends beyond their frame.
    for (const UIElement* part : object->GetAllInChildren<UIElement>(false)) {
      if (part->CatchesPointer()) light(part->GetObject());
    }
  }
  return holes;
}

void TutorialFaderCreator::Cut(std::vector<Rect> holes) {
  _holes = std::move(holes);
  if (!_texture) return;
  const FaderMask mask(_holes);
  std::vector<std::uint32_t> pixels;
  for (int y = FaderMask::kHeight - 1; y >= 0; --y) {
    for (int x = 0; x < FaderMask::kWidth; ++x) {
      pixels.push_back(static_cast<std::uint32_t>(mask.At(x, y) * 255) << 24 | 0xffffff);
    }
  }
  UpdateTexture(*_texture, 0, 0, FaderMask::kWidth, FaderMask::kHeight, pixels.data());
}

void TutorialFaderCreator::Draw(Painter& painter, float alpha) {
  DrawTexture(painter, _texture, GetObject().Rect()->Local(), GetObject().ToWorld(),
              Tint().WithAlpha(Tint().a * alpha));
}

// A dragged power-up is a cell above the finger. It is enough if either is over a hole.
bool TutorialFaderCreator::IsHit(Vec2 local) const {
  const Rect area = GetObject().Rect()->Local();
  const Vec2 finger{(local.x - area.x) / area.w, (local.y - area.y) / area.h};
  const MatchBoard* board = LevelBoard();
  const bool holdsPowerUp = board && board->ActivePowerUp != PowerUpType::None;
  const float lift = holdsPowerUp ? MatchConsts::CELL_SIZE / TheDevice().ScreenSize().y : 0;
  const Vec2 held = finger + Vec2{0, lift};
  return std::ranges::none_of(Holes(Of::All), [&](const Rect& hole) {
    return hole.Contains(finger) || hole.Contains(held);
  });
}
