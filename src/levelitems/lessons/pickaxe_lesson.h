#pragma once

#include "engine/time/routine.h"

class InventoryBotController;

// Level 4 leads from the first tool in the bag to the rocks that it clears.
Routine TeachPickaxe(InventoryBotController& bag);
