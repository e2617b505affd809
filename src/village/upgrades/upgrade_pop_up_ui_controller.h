#pragma once

#include <functional>

#include "app/events/event.h"
#include "data/game_enums.h"
#include "engine/ui/controls.h"
#include "ui/pieces/holds.h"

// Shows a building's description, bonus and price, and sells it. Destroyed when it hides.
class UpgradePopUpUIController : public Overlay {
 public:
  void Created() override;
  void Step(float seconds) override;

  void ShowPopUp(UpgradeName upgradeType, Object* initiator);
  void Hide();
  UpgradeName Upgrade() const { return _upgrade; }
  bool IsHiding() const { return _isHiding; }

  std::function<void()> OnDeclined;  // called if it hides without a purchase

 private:
  void SetInfo();
  void UpdatePricesLabel();
  void ShowUnavailableTip();
  void ButtonBuyOnClick();
  bool IsForced() const;  // a press outside doesn't hide it

  UpgradeName _upgrade = UpgradeName::None;
  Ref<Object> _initiator, _tipPanel;
  bool _isHiding = false;
  PopUpHold _hold;
  EventListener _events;
};

// Fills the parts "BonusIcon", "BonusName" and "BonusDescription" with a building's bonus.
// `isNews`: it has just been built.
void ShowBonusOf(UpgradeName building, const Component& window, bool isNews = false);
