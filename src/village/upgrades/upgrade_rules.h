#pragma once

#include "data/game_enums.h"

// What the current player may build.

int ProgressOf(UpgradeName building);  // -1: locked, 0: may be bought, 99: built
bool IsBuilt(UpgradeName building);
bool CanBuy(UpgradeName building);  // unlocked, not built, and the player has its price

// Takes the price and gives the building with its bonus. Returns false and changes nothing if it
// can't be bought.
bool BuyUpgrade(UpgradeName building);

// Before level 2 the player must build the stove, and few other buttons work until then.
bool IsStoveLessonDue();
void TopUpForStove();  // so that nobody is too poor for that
