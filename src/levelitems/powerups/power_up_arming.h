#pragma once

#include <vector>

#include "data/game_enums.h"

// Which power-ups of the bar can be used now. A selected one blocks the others; while the
// morningstar swings, only power-ups without a target work.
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
