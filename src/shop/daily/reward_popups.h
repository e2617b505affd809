#pragma once

#include "shop/rewards/reward.h"
#include "shop/shop_window.h"

// Both pop-ups are destroyed once hidden, which is what their opener waits for.

// Gives a reward a second time for an advert, and then sets the player's `DoubleDailyReward` or
// `DailyQuestDoubleReward`.
class DailyRewardDoublePopupScript : public ShopWindow {
 public:
  static Object* ShowPopup(const Rewards& rewards, bool forDailyQuest);  // null: there is no advert

  void Created() override;

 private:
  void ButtonWatchAdOnClick();

  Rewards _rewards;
  bool _forDailyQuest = false;
  int _tryIndex = 0;
};

// Shows a reward until it is claimed.
class ClaimRewardPopup : public ShopWindow {
 public:
  static Object* ShowPopup(const Rewards& shown, std::function<void()> claim);

  void Created() override;

 private:
  void Claim();

  std::function<void()> _claim;
};
