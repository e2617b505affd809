#pragma once

#include <vector>

#include "data/board_records.h"
#include "data/game_enums.h"
#include "engine/basics/random.h"

// What the panels and windows of a level share: draws of rewards, and questions about the current
// player's power-ups.
struct MatchHelperTools {
  // ---- Draws
  static ItemType GetRandomInstaCharger(Random& random = GameRandom());  // never the universal one
  static ResourceType GetRandomResourceType(Random& random = GameRandom());  // gold, wood or stone
  static int GetResourceCountForPot(Random& random = GameRandom());          // grows with the level
  static bool GetChance(int percent, Random& random = GameRandom());

  // ---- Power-ups and the items that charge them. `None` where there is no such one.
  static ItemType GetInstaForPowerUp(PowerUpType powerup);
  static ItemType GetUniversalInstacharger() { return ItemType::Insta_universal; }
  static std::vector<PowerUpType> GetUnfilledPowerups();  // neither locked nor charged

  static bool IsPointInRect(BoardPos point, Vec2 min, Vec2 max);  // its edges count
};
