#include "village/scene/village_upgrade_object.h"

#include <cmath>

#include "app/events/event_manager.h"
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
constexpr int kHighestFlatOrder = 20;  // up to it pictures lie on the ground
constexpr float kRiseTime = 0.7f;

float PulseAlpha(double time) {
  return 1 - static_cast<float>(std::abs(std::fmod(time * 0.6, 0.7) - 0.35));
}

}  // namespace

void VillageUpgradeObject::Created() {
  _events.On(EventManager::OnSpawnUpgradeUnlockParticlesEvent, [this](const EventData& data) {
    if (data.Get("upgrade", UpgradeName::None) != Type) return;
    SpawnUnlockParticles(data.Get<Vec2>("startPos"));
  });
}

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
  if (_look == Look::Built || _look == look) return;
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
    CancelTweens(&picture->GetObject());
    Object* sparkles = pool ? pool->GetPooledObject() : nullptr;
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

// ---- A purchase

void VillageUpgradeObject::SpawnUnlockParticles(Vec2 start) {
  const Object* targets = GetObject().Child("Particles");
  if (!targets) return;
  const std::vector<Vec2> way = Catalogue().XMLSplineData.Get("ItemMoveOutOfInventory");
  for (const auto& target : targets->Children()) {
    Object* spark = Scenes().Make("Prefabs/Village/effects/UnlockParticle", UICanvas());
    spark->SetPosition(start);
    _worker.AddParalelAction(std::make_shared<MoveSplineAction>(
        spark, way, start, PlaceOnCanvas(*target), UIConsts::VILLAGE_FLYPARTICLE_TIME - 0.5f));
    Scenes().Destroy(spark, UIConsts::VILLAGE_FLYPARTICLE_TIME + 0.5f);
  }
}

void VillageUpgradeObject::Rise() {
  if (_look == Look::Built) return;
  Init(QPlayerSettings::kBuilt);
  for (SpriteRenderer* picture : BuiltPictures()) {
    if (picture->SortingOrder() <= kHighestFlatOrder) continue;
    picture->GetObject().SetScale({1.2f, 0.25f});
    ScaleTo(&picture->GetObject(), {1, 1}, kRiseTime).Curve(Ease::OutElastic);
  }
  const Object* targets = GetObject().Child("Particles");
  for (std::size_t i = 0; targets && i < targets->ChildCount(); ++i) {
    Scenes().Destroy(Scenes().Make("Prefabs/Village/effects/Rise", targets->Child(i)), 3);
  }
}
