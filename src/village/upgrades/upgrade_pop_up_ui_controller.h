#pragma once

#include <functional>

#include "app/events/event.h"
#include "data/game_enums.h"
#include "engine/ui/controls.h"
#include "ui/pieces/holds.h"

// Tells what a building is, gives and costs, and sells it. It is gone when it has hidden.
class UpgradePopUpUIController : public Overlay {
 public:
  void Created() override;
  void Step(float seconds) override;

  void ShowPopUp(UpgradeName upgradeType, Object* initiator);
  void Hide();
  UpgradeName Upgrade() const { return _upgrade; }
  bool IsHiding() const { return _isHiding; }

  std::function<void()> OnDeclined;  // it hides, and the building is not bought

 private:
  void SetInfo();
  void UpdatePricesLabel();
  void ShowUnavailableTip();
  void ButtonBuyOnClick();
  bool IsForced() const;  // a press beside it does not hide it

  UpgradeName _upgrade = UpgradeName::None;
  Ref<Object> _initiator, _tipPanel;
  bool _isHiding = false;
  PopUpHold _hold;
  EventListener _events;
};

// Fills the parts "BonusIcon", "BonusName" and "BonusDescription" with what a building gives, or
// has just given.
void ShowBonusOf(UpgradeName building, const Component& window, bool isNews = false);
