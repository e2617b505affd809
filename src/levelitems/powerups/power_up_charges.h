#pragma once

#include <array>
#include <string>
#include <string_view>

#include "data/game_enums.h"
#include "engine/drawing/texture.h"

constexpr std::array<PowerUpType, 7> kPowerUps = {
    PowerUpType::Bomb, PowerUpType::Boots,   PowerUpType::Lightning,  PowerUpType::Wind,
    PowerUpType::Zoom, PowerUpType::Tornado, PowerUpType::Morningstar};

std::string SlotNameOf(PowerUpType type);  // its own name, but "Jump" for the boots
SpriteRef SpriteOf(PowerUpType type);
SpriteRef LargeSprite(std::string_view name);  // of a power-up or another offer, for a window

// The current player's charges. Changes are reported to bar and meters; the board spends charges.
bool IsCharged(PowerUpType type);
void FillMeter(PowerUpType type);   // the slot's meter turns it into a charge
void GiveCharge(PowerUpType type);  // with a full meter, even where there is no bar
