#pragma once

#include "data/game_enums.h"

struct UserData;

// Gold, wood and stone collected in the current level. They are added to the player's stock when
// the level is won, and also while it is saved for later, so that the village can use them. The
// save notes what was already added: nothing is added or taken back twice.

void BeginLevelResources(UserData& player);  // for a new level
void GainInLevel(UserData& player, ResourceType kind, int amount);
void CreditLevelResources(UserData& player);    // adds what is not in the stock yet
void TakeBackLevelResources(UserData& player);  // when play goes on; minus what was spent
