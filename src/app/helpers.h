#pragma once

#include "engine/basics/math.h"
#include "engine/basics/random.h"
#include "engine/time/tween.h"

class CanvasGroup;
class Canvas;
class Image;

struct HelperFunctions {
  // A draw from 1 to 99 lies below the percentage: 100 always happens, 1 never.
  static bool GetEventWithChance(int percent, Random& random = GameRandom());
};

// How long a fade takes: the given time, or its share for the part that is still to go.
enum class FadeTime { Whole, Remaining };

struct Helpers {
  static Tween FadeInCanvasGroup(CanvasGroup& group, float seconds,
                                 FadeTime time = FadeTime::Whole);
  // Also while the game's time stands still.
  static Tween FadeOutCanvasGroup(CanvasGroup& group, float seconds,
                                  FadeTime time = FadeTime::Whole);
  static Tween FadeInImage(Image& image, float seconds, FadeTime time = FadeTime::Whole);
  static Tween FadeOutImage(Image& image, float seconds, FadeTime time = FadeTime::Whole);
  static Tween FadeInSprite(Object& sprite, float seconds);  // ends without a tint
};

// The place of a user-interface element on the screen: pixels from the upper left corner, y down.
Rect GetScreenRect(const Object& element, const Canvas& canvas);
