#pragma once

#include <cstdint>

struct UserData;

// Takes a life from the current player, if there is one, and notifies the docks.
void TakeLife();

// While lives are missing, one returns every half hour of real time.
int GrantDueLives(UserData& player);  // returns how many
std::int64_t TicksToNextLife(UserData& player);
