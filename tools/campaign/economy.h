#pragma once

#include <cstdint>

// Plays all levels in turn and spends their takings in the village, without a purchase. Prints when
// each building comes, and how much of the story is untold. False when the village is finished too
// early, too late, or stands still for too long, and when the story falls silent or is left untold.
// Who takes every gift may build faster, and who is only out for the runes for as long as it takes.
bool CheckEconomy(std::uint64_t seed);
