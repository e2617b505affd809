/*
 * Brings the buildings up to the player's progress and answers the upgrade events. Started sets
 * each building's look and adds the seasonal scenery; after that a highlight event shows a preview
 * and moves the camera, and a purchase event runs LetRise. That routine lines up the sparks, the
 * camera and the building's own steps by waiting between them.
 */
#include "village/scene/village_upgrades.h"

#include <algorithm>
#include <cmath>

#include "app/events/event_manager.h"
#include "app/game_manager.h"
#include "app/ui_consts.h"
#include "data/remote_tuning.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/drawable.h"
#include "engine/files/resources.h"
#include "engine/machine/platform.h"
#include "engine/scene/scene_tree.h"
#include "story/tips/tips.h"
#include "ui/pieces/canvas_places.h"
#include "village/scene/village_camera.h"
#include "village/scene/village_upgrade_object.h"
#include "village/upgrades/upgrade_rules.h"

namespace {

VillageCameraScaller& VillageCamera() {
  return *Scenes().FindComponent<VillageCameraScaller>();
}

// A picture's winter version, if there is one, has the same name.
void DressInSnow(const Object& valley) {
  const std::string summer = "art/village/scene/", winter = "art/winter/";
  // Hidden pictures are included, so a building that appears later is in snow too.
  for (auto* picture : valley.GetAllInChildren<SpriteRenderer>(true)) {
    const SpriteRef& sprite = picture->GetSprite();
    if (!sprite || !sprite->path.starts_with(summer)) continue;
    // For instance, art/village/scene/gate becomes art/winter/gate.
    const std::string inSnow = winter + sprite->path.substr(summer.size());
    if (Resources().Exists(inSnow)) picture->SetSprite(Resources().GetSprite(inSnow));
  }
}

}  // namespace

void VillageUpgrades::Created() {
  // Unlike OnUpgradeUnlockedEvent, this is sent only after a successful purchase.
  _events.On(EventManager::OnSpawnUpgradeUnlockParticlesEvent, [this](const EventData& data) {
    VillageUpgradeObject* building = Building(data.Get("upgrade", UpgradeName::None));
    if (building) Run(LetRise(building, data.Get<Vec2>("startPos")));
  });
  _events.On(EventManager::OnUpgradeHighlightedEvent, [this](const EventData& data) {
    VillageUpgradeObject* building = Building(data.Get("upgrade", UpgradeName::None));
    if (!building) return;
    building->Init(data.Get<int>("state"));
    // What is already built ignores the preview, and the camera then goes back to the whole
    // village, which is the default Shot.
    building->GetLook() == VillageUpgradeObject::Look::Highlighted ? MakeSeen(*building)
                                                                   : VillageCamera().GlideTo({});
  });
}

void VillageUpgrades::Started() {
  for (auto* building : GetObject().GetAllInChildren<VillageUpgradeObject>()) {
    building->Init(ProgressOf(building->Type));
  }
  if (WasTipSeen("Outro")) BringBackChronicle();
  const std::int64_t now = LocalTicks();
  // Checked only here, so a season that begins or ends during a visit makes no difference until
  // the scene starts again.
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

void VillageUpgrades::BringBackChronicle() {
  GetObject().Child("Chronicle")->SetActive(true);
}

// The camera returns when the building's card closes.
Routine VillageUpgrades::LetRise(Ref<VillageUpgradeObject> building, Vec2 sparksStart) {
  constexpr float kQuietTime = 1.2f;
  VillageCameraScaller& camera = VillageCamera();
  const auto closeUp = camera.CloseUpOf(building->Extent());
  building->Init(0);  // shows the ruin again after the preview
  // The lambda may hold references, as it is used up before the first wait.
  building->SpawnUnlockParticles(sparksStart,
                                 [&](Vec2 target) { return camera.OnCanvasIn(closeUp, target); });
  camera.GlideTo(closeUp);
  co_await Seconds(kQuietTime);
  building->StartWorks();
  // The two waits add up to the flight constant. The sparks fly half a second less, so they have
  // landed when the building rises.
  co_await Seconds(UIConsts::VILLAGE_FLYPARTICLE_TIME - kQuietTime);
  building->Rise();
}

// Lowers the camera for buildings near the gate, which the open list would hide.
void VillageUpgrades::MakeSeen(const VillageUpgradeObject& building) {
  constexpr Vec2 kListCorner{250, -250};  // the upper right one, on the canvas
  // Canvas units per world unit; the difference removes the camera's own place.
  const float unit = WorldOnCanvas({0, 1}).y - WorldOnCanvas({}).y;
  // Undoes the camera's present height, so that a second highlight doesn't add to the first: with
  // the camera at -1 and a unit of 100, pictures stand 100 too high, and this is -100.
  const float atRest = Camera::Main()->GetObject().Position().y * unit;
  // Starting at the canvas's lower edge limits how far the camera can go down.
  float highest = -HalfCanvas().y;
  bool isInTheMiddle = false;
  for (const SpriteRenderer* picture : building.BuiltPictures()) {
    const Vec2 foot = PlaceOnCanvas(picture->GetObject());
    highest = std::max(highest, foot.y + atRest);
    isInTheMiddle |= std::abs(foot.x) < kListCorner.x;
  }
  // With the highest foot at -400 and a unit of 100, the camera goes down by (-250 + 400) / 100 =
  // 1.5.
  const float lower = isInTheMiddle ? std::max(0.0f, kListCorner.y - highest) / unit : 0;
  VillageCamera().GlideTo({{0, -lower}});
}

void VillageUpgrades::DecorateForChristmas() {
  // Comes before the decorations are made, so their pictures stay as they are.
  DressInSnow(*GetObject().Parent());
  for (const char* inTheWay : {"Default_Trees2_center", "Upgrade_Trees2_2"}) {
    if (Object* tree = GetObject().Find(inTheWay)) tree->SetActive(false);
  }
  Scenes().Make("Prefabs/Village/seasons/ChristmasTree");
  Scenes().Make("Prefabs/Village/seasons/Santa", &GetObject());
  Scenes().Make("Prefabs/Village/seasons/ChristmasDecorations", &GetObject());
}
