#pragma once

#include "minigames/arcade/slots/slot_rules.h"
#include "minigames/minigame_popup.h"

// Lists the prize of a spin, which the player owns already.
class SlotsRewardWindowUIController : public MinigamePopup {
 public:
  static Ref<Object> Open(const SlotPrize& prize);

  void Created() override;

 private:
  void UpdateInfo(const SlotPrize& prize);
  void ButtonClaimOnClick();
};
