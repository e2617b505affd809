#pragma once

#include "engine/time/tween.h"

// Makes a button pulse until stopped. Both functions cancel all other tweens of the object.
void StartPulse(Object* object, float largest = 1.3f, float seconds = 1,
                Ease ease = Ease::InOutElastic);
void StopPulse(Object* object);
