#pragma once

#include "shop/rewards/reward.h"
#include "shop/shop_window.h"

// A picture with its amount that rises out of a gift box, stays for a moment, and fades.
class FlyingRewardItem : public Component {
 public:
  struct Item {
    SpriteRef sprite;
    int quantity = 0;
    bool isGem = false;
  };
  void ActivateMove(const Item& item, Vec2 from, Vec2 to);
};

// Shows the gift of a complete set, which is granted already.
class SimpleMedallionsController : public Component {
 public:
  static constexpr float kSeconds = 7.5f;

  void GiveMedallionsReward(const Rewards& gift, int slotTokens = 0);

 private:
  Routine Ceremony(std::vector<FlyingRewardItem::Item> items);
};

// The medallions in a window of their own, where a complete set also pays tokens for the slot
// machine. It closes itself.
class MedallionsRewardsWindowUIController : public ShopWindow {
 public:
  static MedallionsRewardsWindowUIController* Open();

  void Created() override;
  void Reset() override;
  void ActivateRewardActions();

 private:
  void OnShowed() override;

  double _giftEnd = 0;  // on the game's clock
};
