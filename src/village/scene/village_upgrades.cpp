#include "village/scene/village_upgrades.h"

#include "app/events/event_manager.h"
#include "app/game_manager.h"
#include "app/ui_consts.h"
#include "data/remote_tuning.h"
#include "engine/machine/platform.h"
#include "engine/scene/scene_tree.h"
#include "village/scene/village_upgrade_object.h"
#include "village/upgrades/upgrade_rules.h"

void VillageUpgrades::Created() {
  // Unlike the wish to buy, the sparks come only of a purchase that went through.
  _events.On(EventManager::OnSpawnUpgradeUnlockParticlesEvent, [this](const EventData& data) {
    const Ref<VillageUpgradeObject> building = Building(data.Get("upgrade", UpgradeName::None));
    if (building) After(UIConsts::VILLAGE_FLYPARTICLE_TIME, [building] { building->Rise(); });
  });
  _events.On(EventManager::OnUpgradeHighlightedEvent, [this](const EventData& data) {
    VillageUpgradeObject* building = Building(data.Get("upgrade", UpgradeName::None));
    if (building) building->Init(data.Get<int>("state"));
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

void VillageUpgrades::DecorateForChristmas() {
  for (const char* inTheWay : {"Default_Trees2_center", "Upgrade_Trees2_2"}) {
    if (Object* tree = GetObject().Find(inTheWay)) tree->SetActive(false);
  }
  Scenes().Make("Prefabs/Village/seasons/ChristmasTree");
  Scenes().Make("Prefabs/Village/seasons/Santa", &GetObject());
  Scenes().Make("Prefabs/Village/seasons/ChristmasDecorations", &GetObject());
}
