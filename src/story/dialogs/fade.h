#pragma once

#include <string>

#include "engine/time/tween.h"

class Label;

// Fades of an object with a canvas group. Each ends what ran on the object before, and takes the
// share of the time that is still to go.
Tween FadeIn(Object& group, float seconds);
Tween FadeOut(Object& group, float seconds);
void HideAtOnce(Object& group);

constexpr float FADE_TEXT_SPEED = 0.2f;
// The old text fades out and the new one in. The group stays hidden for an empty one.
Routine ChangeText(Ref<Object> group, Ref<Label> label, std::string text);

void Mirror(Object& object);
