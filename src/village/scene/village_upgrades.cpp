#include "village/scene/village_upgrades.h"

#include <algorithm>
#include <cmath>

#include "app/events/event_manager.h"
#include "app/game_manager.h"
#include "app/ui_consts.h"
#include "data/remote_tuning.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/drawable.h"
#include "engine/machine/platform.h"
#include "engine/scene/scene_tree.h"
#include "ui/pieces/canvas_places.h"
#include "village/scene/village_upgrade_object.h"
#include "village/upgrades/upgrade_rules.h"

void VillageUpgrades::Created() {
  // Unlike the wish to buy, the sparks come only of a purchase that went through.
  _events.On(EventManager::OnSpawnUpgradeUnlockParticlesEvent, [this](const EventData& data) {
    const Ref<VillageUpgradeObject> building = Building(data.Get("upgrade", UpgradeName::None));
    if (building) After(UIConsts::VILLAGE_FLYPARTICLE_TIME, [building] { building->Rise(); });
    LookDown(0, 2 * UIConsts::VILLAGE_FLYPARTICLE_TIME);
  });
  _events.On(EventManager::OnUpgradeHighlightedEvent, [this](const EventData& data) {
    VillageUpgradeObject* building = Building(data.Get("upgrade", UpgradeName::None));
    if (!building) return;
    building->Init(data.Get<int>("state"));
    building->GetLook() == VillageUpgradeObject::Look::Highlighted ? MakeSeen(*building)
                                                                   : LookDown(0);
  });
}

void VillageUpgrades::Started() {
  for (auto* building : GetObject().GetAllInChildren<VillageUpgradeObject>()) {
    building->Init(ProgressOf(building->Type));
  }
  const std::int64_t now = LocalTicks();
  if (QRemoteTuningVariables::StartChristmasEventDate < now &&
      now < QRemoteTuningVariables::EndChristmasEventDate) {
    DecorateForChristmas();
  }
  if (GameManager::Instance()->HalloweenQuestIsAvailable) {
    Scenes().Make("Prefabs/Village/seasons/HalloweenDecorations", &GetObject());
  }
}

VillageUpgradeObject* VillageUpgrades::Building(UpgradeName name) const {
  for (auto* building : GetObject().GetAllInChildren<VillageUpgradeObject>()) {
    if (building->Type == name) return building;
  }
  return nullptr;
}

// What stands near the gate would lie behind the open list of buildings.
void VillageUpgrades::MakeSeen(const VillageUpgradeObject& building) {
  constexpr Vec2 kListCorner{250, -250};  // the upper right one, on the canvas
  const float unit = WorldOnCanvas({0, 1}).y - WorldOnCanvas({}).y;
  const float atRest = Camera::Main()->GetObject().Position().y * unit;
  float highest = -HalfCanvas().y;
  bool isInTheMiddle = false;
  for (const SpriteRenderer* picture : building.BuiltPictures()) {
    const Vec2 foot = PlaceOnCanvas(picture->GetObject());
    highest = std::max(highest, foot.y + atRest);
    isInTheMiddle |= std::abs(foot.x) < kListCorner.x;
  }
  LookDown(isInTheMiddle ? std::max(0.0f, kListCorner.y - highest) / unit : 0);
}

void VillageUpgrades::LookDown(float distance, float delay) {
  _glide.Cancel();
  _glide =
      MoveYTo(&Camera::Main()->GetObject(), -distance, 0.5f).Delay(delay).Curve(Ease::InOutSine);
}

void VillageUpgrades::DecorateForChristmas() {
  for (const char* inTheWay : {"Default_Trees2_center", "Upgrade_Trees2_2"}) {
    if (Object* tree = GetObject().Find(inTheWay)) tree->SetActive(false);
  }
  Scenes().Make("Prefabs/Village/seasons/ChristmasTree");
  Scenes().Make("Prefabs/Village/seasons/Santa", &GetObject());
  Scenes().Make("Prefabs/Village/seasons/ChristmasDecorations", &GetObject());
}
