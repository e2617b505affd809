#pragma once

#include <string_view>

#include "data/game_enums.h"

struct UserData;

// How many of an item or a group the player can give for a tribute. The items of a finished
// quest are reserved until it is handed in.
int CountToGive(const UserData& player, std::string_view name);

// Which item of a group to give first: one that no open quest needs, else one that no finished
// quest needs, else any. `None` if the player has none.
ItemType NextToGive(const UserData& player, ItemGroup group);
