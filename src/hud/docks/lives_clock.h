#pragma once

#include <cstdint>

struct UserData;

// Lives come back with the time of day, one each half hour. `now` is in ticks of the local clock.

// For all the time that has passed: what was waited of the present half hour still counts.
void CatchUpLives(UserData& player, std::int64_t now);
// One life at most, and the next half hour begins now. True when it came.
bool GrantDueLife(UserData& player, std::int64_t now);
std::int64_t TicksToNextLife(const UserData& player, std::int64_t now);
void OnLifeTaken(UserData& player, std::int64_t now);
