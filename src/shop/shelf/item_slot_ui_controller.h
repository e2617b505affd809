#pragma once

#include "data/game_data.h"
#include "engine/scene/component.h"

class ShopUIController;

// One offer on the shop's shelf. A tap buys it.
class ItemSlotUIController : public Component {
 public:
  void InitItemSlot(ShopItemType type, ShopUIController& shop);
  void ReInit();
  void FocusChanged(bool /*focused*/) override { ReInit(); }

  ShopItemType GetItemType() const { return _type; }
  void GiveAwayOnce();  // in the shop's lesson

 private:
  ShopItemData Offer() const;
  void ShowBadge();
  void Buy();
  void ShowReward(const ShopItemData& bought);
  void CollectRewardAnim() const;

  ShopItemType _type{};
  Ref<ShopUIController> _shop;
  ShopItemData _shown;
  bool _isGift = false;
  DelayedCall _tapped;
};
