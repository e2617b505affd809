#pragma once

#include "minigames/minigame_popup.h"

// Shows the gems that the village's puzzle has brought. The player has them already.
class MinigameRewardPopupScript : public MinigamePopup {
 public:
  static void Open() { Make("MinigameRewardPopup"); }

  void Created() override;

 private:
  void Claim();
};
