#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/basics/math.h"
#include "engine/basics/random.h"
#include "engine/files/base64.h"
#include "engine/time/tween.h"

class CanvasGroup;
class Canvas;
class Image;

struct HelperFunctions {
  // Whether a random number from 1 to 99 is below `percent`: always for 100, never for 1.
  static bool GetEventWithChance(int percent, Random& random = GameRandom());
};

// How long a fade takes: the given time, or less if it is already part of the way there.
enum class FadeTime { Whole, Remaining };

struct Helpers {
  static Tween FadeInCanvasGroup(CanvasGroup& group, float seconds,
                                 FadeTime time = FadeTime::Whole);
  // Runs even while game time is stopped.
  static Tween FadeOutCanvasGroup(CanvasGroup& group, float seconds,
                                  FadeTime time = FadeTime::Whole);
  static Tween FadeInImage(Image& image, float seconds, FadeTime time = FadeTime::Whole);
  static Tween FadeOutImage(Image& image, float seconds, FadeTime time = FadeTime::Whole);
  static Tween FadeInSprite(Object& sprite, float seconds);  // ends without a tint
  static Tween FadeOutSprite(Object& sprite, float seconds);

  // Writes a record as one word of plain characters, and reads it back: nullopt if it is damaged.
  template <HasFields Record>
  static std::string ObjectToStr(const Record& record) {
    return ToBase64(ToJsonText(record));
  }
  template <HasFields Record>
  static std::optional<Record> StrToObject(std::string_view word) {
    const std::string text = FromBase64(word).value_or("");
    const JsonDocument document(text);
    if (!document.Ok()) return {};
    Record record{};
    FromJson(document.Root(), record);
    return record;
  }
};

// A user-interface element's place on the screen: pixels from the upper left corner, y down.
Rect GetScreenRect(const Object& element, const Canvas& canvas);
