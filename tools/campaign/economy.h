#pragma once

#include <cstdint>

// Plays all levels in turn and spends their takings in the village, without purchases. Prints
// when each building is bought, and how much of the story is left. Returns false if the village
// is finished too early or too late, the story isn't finished, or either pauses for too long.
// Players who take every gift may finish earlier, those who only want the runes later.
bool CheckEconomy(std::uint64_t seed);
