#pragma once

#include <cstdint>

struct UserData;

// The current player loses a life, if there is one, and the docks hear of it.
void TakeLife();

// Lives come back with the time of day, one each half hour, while some are missing.
int GrantDueLives(UserData& player);  // how many came
std::int64_t TicksToNextLife(UserData& player);
