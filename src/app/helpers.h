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
  static Tween FadeOutSprite(Object& sprite, float seconds);

  // A record as one word of plain letters, and back: nothing when that is damaged.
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

// The place of a user-interface element on the screen: pixels from the upper left corner, y down.
Rect GetScreenRect(const Object& element, const Canvas& canvas);
