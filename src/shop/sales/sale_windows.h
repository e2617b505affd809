#pragma once

#include "data/game_data.h"
#include "shop/rewards/reward.h"
#include "shop/shop_window.h"

// What the sale windows have in common: one item, its old and its new price, and a clock.
class SaleWindow : public ShopWindow {
 protected:
  void ShowItem(const ShopItemData& item, const Rewards& besidesGems, bool withNames);
  void ShowPrices(const std::string& old, const std::string& now, int discount);
  void ShowTimeLeft(std::int64_t ticks);  // hides the window when none is left
};

class FlashSaleWindowUIController : public SaleWindow {
 public:
  void Created() override;
  bool OpenForm(const EventData& request) override;
  void Step(float seconds) override;

 private:
  void Buy();
};

// Offers its "item", a `TimedSaleItem`. In a level this is the super sale, which opens instead
// of the window for more moves and grants endless ones.
class TimedSaleWindowUIController : public SaleWindow {
 public:
  void Created() override;
  bool OpenForm(const EventData& request) override;
  void Step(float seconds) override;

 private:
  void OnShowed() override;
  Rewards ShownBonuses(const ShopItemData& offer) const;
  void Buy();
  void Close(bool isBought);

  TimedSaleItem _item;
  bool _isSuperSale = false;
};
