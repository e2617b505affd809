#pragma once

#include "data/game_enums.h"

struct UserData;

// Which of a group's things goes first when some of them are asked for: one that no open quest
// needs. None when the player has none.
ItemType NextToGive(const UserData& player, ItemGroup group);
