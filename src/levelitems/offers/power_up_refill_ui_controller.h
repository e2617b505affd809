#pragma once

#include "levelitems/offers/level_bonus.h"
#include "ui/base_ui_controller.h"

// Offers one bonus as a level begins, for gems or for an advert. A request with "shop" shows the
// same bonus again.
class PowerUpRefillUIController : public BaseUIController {
 public:
  static constexpr int GEMS_COST = 4;

  void Created() override;
  bool OpenForm(const EventData& request) override;
  void ReInit() override;
  void Hide() override;

 private:
  void SpendGems();
  void WatchAd();

  static inline LevelBonus _bonus;  // outlives the window, which is rebuilt after the shop
  int _tryindex = 0;                // adverts asked for since the window opened
};
