#pragma once

#include <cstdint>

#include "board/cheats/move_chooser.h"

// Plays all levels in turn and spends their takings in the village, without a purchase, an advert,
// a daily reward or a prize. Prints when each building comes; false when the village is finished
// too early, too late, or stands still for too long. Who is only out for the runes may take as long
// as it takes.
bool CheckEconomy(std::uint64_t seed, MoveChooser::Aim aim);
