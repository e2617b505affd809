#pragma once

#include "data/game_enums.h"
#include "engine/scene/component.h"

// A building's icon on the upgrades panel.
class UpgradeItemUIController : public Component {
 public:
  void Init(UpgradeName type);
  UpgradeName Type() const { return _upgradeType; }

  void RefreshItem();
  void PlayHintParticles(bool state);  // it can be bought
  void PlayParticles();                // it is new

 private:
  void OnClick();

  UpgradeName _upgradeType = UpgradeName::None;
  double _animulClickTimer = 0;  // taps before this time are ignored
};
