#pragma once

#include <functional>

#include "minigames/arcade/slots/slot_rules.h"
#include "minigames/minigame_popup.h"

// Lists the prize of a spin, for the player to claim.
class SlotsRewardWindowUIController : public MinigamePopup {
 public:
  static Ref<Object> Open(const SlotPrize& prize, std::function<void()> onClaimed);

  void Created() override;

 private:
  void UpdateInfo(const SlotPrize& prize);
  void ButtonClaimOnClick();

  std::function<void()> _onClaimed;  // empty once it is claimed
};
