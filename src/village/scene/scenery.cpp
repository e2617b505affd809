#include "village/scene/scenery.h"

#include <algorithm>
#include <cmath>

#include "app/consts.h"
#include "data/player_settings.h"
#include "engine/basics/random.h"
#include "engine/drawing/camera.h"
#include "engine/scene/object.h"

namespace {

// The first buildings count most.
float CheerOfPlayer() {
  const float toBuild =
      1 - static_cast<float>(Settings().GetUpgradeProgressCount()) / Consts::MAX_UPGRADES;
  return 1 - toBuild * toBuild;
}

}  // namespace

// ---- Cloud

void Cloud::Created() {
  _rest = GetObject().Position();
  _moveTime = GameRandom().Range(1.0f, 1.5f);
}

void Cloud::Step(float) {
  const Camera* camera = Camera::Main();
  if (!camera || !camera->View().Overlaps(Get<SpriteRenderer>()->Bounds())) return _bobbing.Stop();
  if (!_bobbing.IsRunning()) _bobbing = Run(Bob());
}

Routine Cloud::Bob() {
  constexpr float kHeight = 0.03f;
  co_await Seconds(GameRandom().Range(0.0f, 0.5f));
  for (;;) {
    const double share = 1 - std::abs(std::fmod(GameClock().Time() * _moveTime, 2) - 1);
    GetObject().SetPosition(_rest + Vec2{0, kHeight * static_cast<float>(share)});
    co_await NextFrame();
  }
}

// ---- ScrollSprite

void ScrollSprite::Fields(FieldVisitor& field) {
  SpriteRenderer::Fields(field);
  field("ScrollSpeed", _scrollSpeed);
}

void ScrollSprite::Step(float seconds) {
  _currentOffset += seconds * _scrollSpeed;
  _currentOffset -= std::floor(_currentOffset);
}

// What leaves at the left comes back at the right. The outermost pixels are left out: they fade
// into the transparent ones around the picture, and would show as a seam.
void ScrollSprite::Draw(Painter& painter) {
  if (!GetSprite()) return;
  const float edge = 1 / GetSprite()->size.x, seen = 1 - 2 * edge;
  const auto drawPart = [&](float from, float width, float shift) {
    Rect area = Area();
    area.x += (shift - edge / seen) * area.w;
    area.w /= seen;
    DrawSpritePart(painter, *GetSprite(), area, {edge + from * seen, 0, width * seen, 1},
                   GetObject().ToWorld(), ShownTint());
  };
  drawPart(_currentOffset, 1 - _currentOffset, -_currentOffset);
  drawPart(0, _currentOffset, 1 - _currentOffset);
}

// ---- VillageMood

void VillageMood::Fields(FieldVisitor& field) {
  field("Gloom", _gloom);
  field("Mist", _mist);
}

void VillageMood::Started() {
  _cheer = CheerOfPlayer();
  Show();
}

void VillageMood::Step(float seconds) {
  constexpr float kSpeed = 0.02f;
  const float cheer = std::min(CheerOfPlayer(), _cheer + kSpeed * seconds);
  if (std::exchange(_cheer, cheer) != cheer) Show();
}

void VillageMood::Show() {
  for (auto* picture : GetObject().GetAllInChildren<SpriteRenderer>()) {
    picture->SetTint(Lerp(_gloom, Color{}, _cheer));
  }
  constexpr float kThickest = 0.6f, kLifted = 0.85f;
  for (auto* mist : _mist->GetAllInChildren<SpriteRenderer>()) {
    mist->SetAlpha(kThickest * (1 - _cheer / kLifted));
  }
  _mist->SetActive(_cheer < kLifted);
}
