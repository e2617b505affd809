#pragma once

#include "shop/shop_window.h"

struct ShopItemData;

// Lists what a purchase has brought.
class ShopRewardScript : public ShopWindow {
 public:
  static Object* ShowReward(const ShopItemData& bought, std::function<void()> dismissed);

  void Created() override;

 private:
  void OnHided() override;

  std::function<void()> _callback;
};

// Darkens the game while a store is at work.
class PurchaseFaderUIController : public BaseUIController {
 public:
  void Created() override;
  bool OpenForm(const EventData&) override { return true; }
  void Show() override;
  void Hide() override;

 private:
  Tween Fade(float from, float to);

  Ref<Object> _fader;
  EventListener _events;
};

// Follows an advert between levels and tells how to remove adverts. Its "callback" runs once the
// window is hidden.
class RemoveAdsWindowUIController : public ShopWindow {
 public:
  void Created() override;
  bool OpenForm(const EventData& request) override;

 private:
  void OnHided() override;

  std::function<void()> _callback;
};
