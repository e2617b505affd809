#pragma once

#include "data/game_enums.h"

struct UserData;

// Gold, wood and stone that a level in progress has collected. They become the player's own when
// the level is won, and also while it waits in a save, so that the village can use them. What was
// added to the player's stock already is noted in the save: nothing is added or taken back twice.

void BeginLevelResources(UserData& player);  // of a new level
void GainInLevel(UserData& player, ResourceType kind, int amount);
void CreditLevelResources(UserData& player);    // adds what is not in the stock yet
void TakeBackLevelResources(UserData& player);  // play goes on; what the player has spent is gone
