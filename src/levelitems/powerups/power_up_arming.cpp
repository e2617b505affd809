#include "levelitems/powerups/power_up_arming.h"

#include "engine/basics/lists.h"

bool PowerUpArming::IsRunning(PowerUpType type) const {
  return Contains(_activePowerUps, type);
}

PowerUpArming::Tap PowerUpArming::WhatATapDoes(PowerUpType type, bool needsTarget) const {
  const bool isHandFree = _selectedPowerup == PowerUpType::None;
  if (needsTarget) return isHandFree ? Tap::Select : Tap::Nothing;
  const bool canFire = isHandFree || _selectedPowerup == PowerUpType::Morningstar;
  return canFire && !IsRunning(type) ? Tap::Fire : Tap::Nothing;
}

bool PowerUpArming::Unselect() {
  if (IsRunning(PowerUpType::Morningstar)) return false;
  _selectedPowerup = PowerUpType::None;
  return true;
}

void PowerUpArming::Fired(PowerUpType type) {
  AddOnce(_activePowerUps, type);
  if (type == PowerUpType::Morningstar) Select(type);
}

void PowerUpArming::Ended(PowerUpType type) {
  RemoveOne(_activePowerUps, type);
}
