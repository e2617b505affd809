#pragma once

#include "engine/time/routine.h"

class PowerUpsDock;

// Level 5 teaches the bomb on a rune in rock, rewards the try, and shows where more bombs are sold.
Routine TeachBomb(PowerUpsDock& bar);
