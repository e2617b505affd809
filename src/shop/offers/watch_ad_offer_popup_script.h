#pragma once

#include "data/level_time.h"
#include "shop/offers/ad_gift.h"
#include "shop/shop_window.h"

// A gift box during a level, which an advert opens.
class WatchAdOfferPopupScript : public ShopWindow {
 public:
  static void Open();

  void Created() override;

 private:
  void WatchAdButtonOnClick();
  void NoThanksButtonOnClick();
  void GiftBoxAnimation(const AdGift& gift);

  int _tryIndex = 0;
  bool _isOpening = false;
  TimeStopHold _timeStop;
};

// Shows what was in the gift, which is granted already.
class AdOfferRewardScript : public ShopWindow {
 public:
  static void Open(const AdGift& gift);

  void Created() override;

 private:
  void AddRewardInfo(const AdReward& reward, Object& card);
  void ClaimButtonOnClick();

  TimeStopHold _timeStop;
};
