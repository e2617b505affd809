#pragma once

#include <functional>

#include "minigames/minigame_popup.h"
#include "shop/rewards/reward.h"

// Shows the rewards of a run of an arcade game. The player already has them.
class VezuvederRewardScript : public MinigamePopup {
 public:
  static void Open(const Rewards& rewards, std::function<void()> onHided);

  void Created() override;

 private:
  void Collect();
  void OnHided() override;

  std::function<void()> _onHidedCallback;
};
