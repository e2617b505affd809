#pragma once

#include "data/game_enums.h"

class MatchBoard;
struct UserData;

// Keys for whoever tests a level: they change the cell under the pointer, the player's things or
// the outcome. They only work while they are switched on, which the game never does.
struct MatchCheats {
  static inline bool IsCheatEnabled = false;
  static void CheckMatchCheats(MatchBoard& board);  // each frame
  static void UnlockPowerUp(UserData& player, PowerUpType type);
};
