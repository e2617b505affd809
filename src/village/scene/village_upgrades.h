#pragma once

#include "app/events/event.h"
#include "data/game_enums.h"
#include "engine/scene/component.h"
#include "engine/time/tween.h"

class VillageUpgradeObject;

// All buildings, which lie below it, and what the seasons add to them.
class VillageUpgrades : public Component {
 public:
  void Created() override;
  void Started() override;

  VillageUpgradeObject* Building(UpgradeName name) const;  // null when the scene has none

 private:
  void MakeSeen(const VillageUpgradeObject& building);
  void LookDown(float distance, float delay = 0);
  void DecorateForChristmas();

  Tween _glide;  // of the camera
  EventListener _events;
};
