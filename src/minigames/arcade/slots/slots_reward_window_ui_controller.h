#pragma once

#include <functional>

#include "minigames/arcade/slots/slot_rules.h"
#include "minigames/minigame_popup.h"

// Lists the prize of a spin, and grants it when the player claims it.
class SlotsRewardWindowUIController : public MinigamePopup {
 public:
  static Ref<Object> Open(const SlotPrize& prize, std::function<void()> onClaimed);

  void Created() override;

 private:
  void UpdateInfo();
  void ButtonClaimOnClick();

  SlotPrize _prize;
  std::function<void()> _onClaimed;  // empty once it is claimed
};
