#include "levelitems/powerups/power_up_charges.h"

#include "app/events/event_manager.h"
#include "data/player_settings.h"
#include "engine/files/resources.h"

std::string SlotNameOf(PowerUpType type) {
  return std::string(type == PowerUpType::Boots ? "Jump" : NameOf(type));
}

SpriteRef SpriteOf(PowerUpType type) {
  return Resources().GetSprite("art/board/powerups/" + std::string(NameOf(type)));
}

SpriteRef LargeSprite(std::string_view name) {
  return Resources().GetSprite("art/levelitems/large/" + std::string(name));
}

bool IsCharged(PowerUpType type) {
  return Player().PowerUpCounter.Get(type) == 1;
}

void FillMeter(PowerUpType type) {
  EventManager::OnPowerUpChangedEvent.Call();
  Player().PowerUpMeter[type] = 1;
  EventManager::OnRepaintPowerUpsMeter.Call();
}

void GiveCharge(PowerUpType type) {
  Player().PowerUpCounter[type] = 1;
  FillMeter(type);
}
