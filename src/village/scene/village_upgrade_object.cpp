/*
 * Switches a building between ruin, pulsing preview and finished house, and plays the effects of
 * its purchase. Init is the one place that changes the look; it shows the fitting groups, and
 * starts or stops the highlight. Step moves the flying sparks and sets the preview's alpha. Rise
 * goes through Init too, then drops the pictures to the ground.
 */
#include "village/scene/village_upgrade_object.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "app/audio/music_manager.h"
#include "app/helpers.h"
#include "app/move_spline_action.h"
#include "app/objects_pool.h"
#include "app/ui_consts.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/drawing/particles.h"
#include "engine/scene/scene_tree.h"
#include "ui/pieces/canvas_places.h"

namespace {

constexpr int kPreview = 1;
constexpr int kHighestFlatOrder = 20;  // pictures up to this order lie flat on the ground

float PulseAlpha(double time) {
  // Swings between 0.65 and 1 about every 1.17 seconds (0.7 / 0.6): at time 0 the value is 1 -
  // 0.35 = 0.65.
  return 1 - static_cast<float>(std::abs(std::fmod(time * 0.6, 0.7) - 0.35));
}

}  // namespace

void VillageUpgradeObject::Step(float seconds) {
  _worker.UpdateActions(seconds);
  if (_look != Look::Highlighted) return;
  const float alpha = PulseAlpha(GameClock().Time());
  for (SpriteRenderer* picture : BuiltPictures()) picture->SetAlpha(alpha);
}

// ---- Its looks

void VillageUpgradeObject::Init(int state) {
  const Look look = state == QPlayerSettings::kBuilt ? Look::Built
                    : state == kPreview              ? Look::Highlighted
                                                     : Look::Ruined;
  // Built is final. A new building already counts as Ruined, so Init(0) leaves its groups as the
  // scene set them.
  if (_look == Look::Built || _look == look) return;
  // Must come before the groups change: BuiltPictures finds nothing once "Upgrade" is hidden, and
  // the alpha would stay where the pulse left it.
  if (_look == Look::Highlighted) StopHighlight();
  _look = look;
  ShowGroup("Default", look == Look::Ruined);
  ShowGroup("Upgrade", look != Look::Ruined);
  ShowGroup("Life", look == Look::Built);
  if (look == Look::Highlighted) StartHighlight();
}

void VillageUpgradeObject::ShowGroup(std::string_view group, bool shown) {
  if (Object* object = GetObject().Child(group)) object->SetActive(shown);
}

std::vector<SpriteRenderer*> VillageUpgradeObject::BuiltPictures() const {
  const Object* group = GetObject().Child("Upgrade");
  return group ? group->GetAllInChildren<SpriteRenderer>(false) : std::vector<SpriteRenderer*>();
}

void VillageUpgradeObject::StartHighlight() {
  auto* pool = GetObject().GetInParents<ObjectsPool>();
  for (SpriteRenderer* picture : BuiltPictures()) {
    // Ends a fade-in left by StopHighlight, which would fight the pulse over the alpha.
    CancelTweens(&picture->GetObject());
    Object* sparkles = pool ? pool->GetPooledObject() : nullptr;
    // Without a pool, or when it has none to give, the picture just pulses.
    if (!sparkles) continue;
    sparkles->Get<ParticleSystem>()->Clear();
    sparkles->Get<ParticleSystem>()->SetEdgeOf(picture->GetSprite());
    sparkles->SetWorldPosition(picture->GetObject().WorldPosition());
    sparkles->SetActive(true);
    _particles.emplace_back(sparkles);
  }
}

void VillageUpgradeObject::StopHighlight() {
  for (SpriteRenderer* picture : BuiltPictures()) Helpers::FadeInSprite(picture->GetObject(), 0.2f);
  for (const Ref<Object>& sparkles : _particles) sparkles->SetActive(false);
  _particles.clear();
}

Rect VillageUpgradeObject::Extent() const {
  // Starts inside out, so that the first point sets both corners. There must be at least one point
  // for the result to mean anything.
  Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
  for (const auto& part : GetObject().Child("Particles")->Children()) {
    const Vec2 place = part->WorldPosition();
    low = {std::min(low.x, place.x), std::min(low.y, place.y)};
    high = {std::max(high.x, place.x), std::max(high.y, place.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// ---- A purchase

void VillageUpgradeObject::SpawnUnlockParticles(Vec2 start,
                                                const std::function<Vec2(Vec2 world)>& onCanvas) {
  const std::vector<Vec2> way = Catalogue().XMLSplineData.Get("ItemMoveOutOfInventory");
  for (const auto& target : GetObject().Child("Particles")->Children()) {
    Object* spark = Scenes().Make("Prefabs/Village/effects/UnlockParticle", UICanvas());
    spark->SetPosition(start);
    // The sparks live on the canvas and don't follow the village, so onCanvas has to say where the
    // target will be once the camera has arrived.
    _worker.AddParalelAction(
        std::make_shared<MoveSplineAction>(spark, way, start, onCanvas(target->WorldPosition()),
                                           UIConsts::VILLAGE_FLYPARTICLE_TIME - 0.5f));
    // A second after the flight's planned end, so that the action is done with its object.
    Scenes().Destroy(spark, UIConsts::VILLAGE_FLYPARTICLE_TIME + 0.5f);
  }
}

void VillageUpgradeObject::StartWorks() {
  MakeAtParts("Works");
  MusicManager::PlaySoundByPath("Sounds/Village/village_hammer");
}

void VillageUpgradeObject::Rise() {
  constexpr float kHeight = 0.9f, kFall = 0.16f, kSettle = 0.55f;
  // Init would ignore a finished house, but the drop would still play.
  if (_look == Look::Built) return;
  Init(QPlayerSettings::kBuilt);
  for (SpriteRenderer* picture : BuiltPictures()) {
    if (picture->SortingOrder() <= kHighestFlatOrder) continue;
    Object* part = &picture->GetObject();
    // Read before the lift, because the fall has to end here.
    const float ground = part->Position().y;
    part->SetPosition({part->Position().x, ground + kHeight});
    MoveYTo(part, ground, kFall).Curve(Ease::InQuad).Then([part] {
      part->SetScale({1.1f, 0.85f});
      ScaleTo(part, {1, 1}, kSettle).Curve(Ease::OutElastic);
    });
  }
  // Timed for the moment of landing.
  After(kFall, [this] { MakeAtParts("Rise"); });
}

void VillageUpgradeObject::MakeAtParts(std::string_view effect) {
  constexpr float kLongest = 3;
  for (const auto& part : GetObject().Child("Particles")->Children()) {
    Scenes().Destroy(Scenes().Make(fmt::format("Prefabs/Village/effects/{}", effect), part.get()),
                     kLongest);
  }
}
