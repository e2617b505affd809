#pragma once

#include "data/game_enums.h"
#include "ui/base_ui_controller.h"

// Charges the power-up named by the request's "powerup" at once, for gems or for a refill.
class PowerupBuyWindowUIController : public BaseUIController {
 public:
  void Created() override;
  bool OpenForm(const EventData& request) override;
  void ReInit() override;

 private:
  int Cost() const;
  void Buy();
  void UseRefill();
  void Charge();
  void GoToShop(const EventData& request);

  PowerUpType _powerupType = PowerUpType::Bomb;
};
