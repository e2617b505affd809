#pragma once

#include "app/events/event.h"
#include "data/game_enums.h"
#include "engine/scene/component.h"

class VillageCameraScaller;
class VillageUpgradeObject;

// All buildings, which are its children, and the decorations of the seasons.
class VillageUpgrades : public Component {
 public:
  void Created() override;
  void Started() override;

  VillageUpgradeObject* Building(UpgradeName name) const;  // null if the scene has none
  void BringBackChronicle();                               // shown from the outro on

 private:
  Routine LetRise(Ref<VillageUpgradeObject> building, Vec2 sparksStart);
  void MakeSeen(const VillageUpgradeObject& building);
  void DecorateForChristmas();

  EventListener _events;
};
