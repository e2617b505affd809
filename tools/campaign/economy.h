#pragma once

#include <cstdint>

#include "board/cheats/move_chooser.h"

// Plays all levels in turn and spends their takings in the village, without a purchase, an advert,
// a daily reward or a prize. Prints when each building comes, and how much of the story is untold.
// False when the village is finished too early, too late, or stands still for too long, and when
// the story falls silent or is left untold. Who is only out for the runes may build for as long as
// it takes.
bool CheckEconomy(std::uint64_t seed, MoveChooser::Aim aim);
