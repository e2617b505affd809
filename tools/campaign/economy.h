#pragma once

#include <cstdint>

// Plays all levels in turn and spends their takings in the village, without a purchase, an advert,
// a daily reward or a prize. Prints when each building comes; false when the village is finished
// too early, too late, or stands still for too long.
bool CheckEconomy(std::uint64_t seed);
