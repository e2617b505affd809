#pragma once

#include <string>

#include "data/game_enums.h"

class MatchBoard;
struct UserData;

// Keys for testing a level: they change the cell under the pointer, the player's belongings or
// the outcome. They only work while switched on, which the game itself never does.
struct MatchCheats {
  static inline bool IsCheatEnabled = false;
  static void CheckMatchCheats(MatchBoard& board);  // each frame
  static void UnlockPowerUp(UserData& player, PowerUpType type);
  static void UnlockAllPowerUps(UserData& player);

  // The word that a tester would type, and how much of it has been typed.
  static inline std::string UnlockCheatcode, InputCheatcode;
  static void CheckCheatcode(char letter);
};
