#include "board/view/feature_pictures.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/move_spline_action.h"
#include "board/view/match_anim_fabrik.h"
#include "data/game_data.h"
#include "engine/basics/random.h"
#include "engine/drawing/drawable.h"
#include "engine/time/tween.h"

namespace {

constexpr float kFadeTime = 0.4f;

Vec2 MiddleOf(const CellList& cells) {
  Vec2 sum;
  for (const Cell* cell : cells) sum += WorldPosOf(cell->BoardPos);
  return sum / static_cast<float>(std::max<std::size_t>(cells.size(), 1));
}

}  // namespace

// ---- Obstacles

void FeaturePictures::ShowPadlock(const ObstacleUnlockingData& obstacle) {
  Ref<Object>& padlock = _padlocks[obstacle.Id];
  if (padlock) return;
  padlock = _pool.Take("ObstacleLock", MiddleOf(obstacle.Cells));
  if (!padlock) return;
  padlock->SetScale(1);
  SetShownColor(*padlock, {1, 1, 1, 0});
  FadeTo(padlock.Get(), 1, kFadeTime);
  constexpr float kLarger = 1.12f, kBreathTime = 1;
  ScaleTo(padlock.Get(), {kLarger, kLarger}, kBreathTime).Curve(Ease::InOutSine).PingPong(-1);
}

void FeaturePictures::BlinkPadlock(const ObstacleUnlockingData& obstacle) {
  constexpr float kDim = 0.4f, kBeatTime = 0.25f;
  constexpr int kBeats = 3;
  const auto padlock = _padlocks.find(obstacle.Id);
  if (padlock == _padlocks.end() || !padlock->second) return;
  FadeTo(padlock->second.Get(), kDim, kBeatTime).PingPong(2 * kBeats);
}

// Opens the padlock, and puts the tool to work, which removes itself.
Object* FeaturePictures::GiveWay(const ObstacleUnlockingData& obstacle) {
  const auto padlock = _padlocks.find(obstacle.Id);
  if (padlock != _padlocks.end() && padlock->second) {
    Ref<Object> opened = padlock->second;
    _padlocks.erase(padlock);
    CancelTweens(opened.Get());
    ScaleTo(opened.Get(), {1.8f, 1.8f}, kFadeTime).Curve(Ease::OutQuad);
    FadeTo(opened.Get(), 0, kFadeTime).Then([this, opened] { _pool.Release(opened.Get()); });
  }
  if (obstacle.Required == "minigame") return nullptr;
  Object* tool = _pool.Take("ToolOn_" + obstacle.Type, MiddleOf(obstacle.Cells));
  if (tool) tool->SetScale({obstacle.Flipped ? -1.0f : 1.0f, 1});
  return tool;
}

// Debris and dust burst from where the obstacle is hit.
void FeaturePictures::ShowBlow(const ObstacleUnlockingData& obstacle, Vec2 place) {
  constexpr float kEffectTime = 1.7f;
  _effects.Show("GivesWay_" + obstacle.Type, MiddleOf(obstacle.Cells) + place, kEffectTime);
}

// ---- Finds

// Shows a row of gems over a portal. Missing ones are shadows.
void FeaturePictures::ShowPortalGems(const ObstacleUnlockingData& portal, int gems, int slots) {
  constexpr float kDistance = 0.55f, kSize = 0.65f;
  constexpr Color kMissing{0.1f, 0.06f, 0.16f, 0.6f};
  const Vec2 middle = MiddleOf(portal.Cells);
  std::vector<Ref<Object>>& row = _portalGems[portal.Id];
  for (int slot = 0; slot < slots; ++slot) {
    const auto index = static_cast<std::size_t>(slot);
    if (index == row.size()) {
      const float x = (static_cast<float>(slot) - static_cast<float>(slots - 1) / 2) * kDistance;
      row.emplace_back(_pool.Take("PortalGem", middle + Vec2{x, 0}));
    }
    if (!row[index]) continue;
    row[index]->SetScale(kSize);
    SetShownColor(*row[index], slot < gems ? Color{} : kMissing);
  }
}

// The item leaps out of the ground and hangs in the light. A slightly smaller picture on the
// interface flies on from there.
void FeaturePictures::RaiseItem(const Cell& cell, ItemType item, float seconds) {
  constexpr float kLeapTime = 0.5f, kGoneTime = 0.25f, kHeight = 0.8f, kSize = 1.5f;
  const Vec2 from = WorldPosOf(cell.BoardPos);
  Object* picture = _pool.Take("FoundItem", from);
  if (!picture) return;
  picture->Get<SpriteRenderer>()->SetSprite(
      MatchAnimFabrik::InstantiateInventoryItemSprite(GameData::GetStringFromInventoryItem(item)));
  _effects.Show("ItemFound", from + Vec2{0, kHeight}, seconds);
  SetShownColor(*picture, {});
  picture->SetScale(0);
  ScaleTo(picture, {kSize, kSize}, kLeapTime).Curve(Ease::OutBack);
  MoveTo(picture, from + Vec2{0, kHeight}, kLeapTime).Curve(Ease::OutBack);
  ScaleTo(picture, {1, 1}, kGoneTime).Delay(seconds - kGoneTime);
  FadeTo(picture, 0, kGoneTime / 2).Delay(seconds).Then([this, gone = Ref(picture)] {
    _pool.Release(gone.Get());
  });
}

// ---- Veins

void FeaturePictures::FlyToVein(const ResourceVein& vein, const Cell& from, float seconds) {
  constexpr float kTrailTime = 0.5f;
  const Vec2 start = WorldPosOf(from.BoardPos), end = WorldPosOf(vein.CenterPos());
  Object* particle = _effects.Show("VeinFlyingParticle", start, seconds + kTrailTime);
  const float bulge = GameRandom().Range(-0.35f, 0.35f);
  _worker.AddParalelAction(std::make_shared<MoveSplineAction>(
      particle, std::vector<Vec2>{{0, 0}, {0.5f, bulge}, {1, 0}}, start, end, seconds));
}
