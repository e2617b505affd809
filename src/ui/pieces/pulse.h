#pragma once

#include "engine/time/tween.h"

// Draws the eye to a button until it is stopped. Both end all other tweens of the object.
void StartPulse(Object* object, float largest = 1.3f, float seconds = 1,
                Ease ease = Ease::InOutElastic);
void StopPulse(Object* object);
