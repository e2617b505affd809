#pragma once

#include <vector>

#include "data/game_enums.h"

// Which power-ups of the bar may be taken now. One that is selected keeps the others away; beside a
// swinging morningstar only those work that need no target.
class PowerUpArming {
 public:
  enum class Tap { Nothing, Select, Fire };
  Tap WhatATapDoes(PowerUpType type, bool needsTarget) const;
  bool CanDrag() const { return !IsRunning(PowerUpType::Morningstar); }

  void Select(PowerUpType type) { _selectedPowerup = type; }
  bool Unselect();  // false while the morningstar swings
  void Fired(PowerUpType type);
  void Ended(PowerUpType type);

 private:
  bool IsRunning(PowerUpType type) const;

  PowerUpType _selectedPowerup = PowerUpType::None;
  std::vector<PowerUpType> _activePowerUps;
};
