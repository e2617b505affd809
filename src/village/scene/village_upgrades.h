#pragma once

#include "app/events/event.h"
#include "data/game_enums.h"
#include "engine/scene/component.h"

class VillageCameraScaller;
class VillageUpgradeObject;

// All buildings, which lie below it, and what the seasons add to them.
class VillageUpgrades : public Component {
 public:
  void Created() override;
  void Started() override;

  VillageUpgradeObject* Building(UpgradeName name) const;  // null when the scene has none
  void BringBackChronicle();                               // with the outro, and from then on

 private:
  Routine LetRise(Ref<VillageUpgradeObject> building, Vec2 sparksStart);
  void MakeSeen(const VillageUpgradeObject& building);
  void DecorateForChristmas();

  EventListener _events;
};
