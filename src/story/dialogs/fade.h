#pragma once

#include <string>

#include "engine/time/tween.h"

class Label;

// Fade an object that has a canvas group. Each cancels the object's other tweens, and is shorter
// if the object is already partly faded.
Tween FadeIn(Object& group, float seconds);
Tween FadeOut(Object& group, float seconds);
void HideAtOnce(Object& group);

constexpr float FADE_TEXT_SPEED = 0.2f;
// Fades the old text out and the new one in. The group stays hidden if the new text is empty.
Routine ChangeText(Ref<Object> group, Ref<Label> label, std::string text);

void Mirror(Object& object);
