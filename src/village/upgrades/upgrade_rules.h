#pragma once

#include "data/game_enums.h"

// What the current player may build.

int ProgressOf(UpgradeName building);  // -1: locked, 0: may be bought, 99: built
bool IsBuilt(UpgradeName building);
bool CanBuy(UpgradeName building);  // unlocked, not built, and the player has its price

// Takes the price and gives the building with its bonus. False, and nothing changes, unless it can
// be bought.
bool BuyUpgrade(UpgradeName building);

// On the visit before level 2 the player builds the stove, and little else answers until then.
bool IsStoveLessonDue();
void TopUpForStove();  // so that nobody is too poor for that
