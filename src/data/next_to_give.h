#pragma once

#include <string_view>

#include "data/game_enums.h"

struct UserData;

// How many of an item or a group a tribute can have. What a finished quest has gathered is its own
// until it is handed in.
int CountToGive(const UserData& player, std::string_view name);

// Which of a group's things goes first when some of them are asked for: one that no open quest
// needs, or else none that a finished quest has gathered. None when the player has none.
ItemType NextToGive(const UserData& player, ItemGroup group);
