/*
 * Turns ticks into whole seconds, rounded down, and pads only the leading figure by style.
 */
#include "ui/pieces/countdown_text.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/machine/platform.h"

std::string CountdownText(std::int64_t ticks, CountdownStyle style) {
  using enum CountdownStyle;
  const std::int64_t seconds = std::max<std::int64_t>(ticks, 0) / kTicksPerSecond;
  const int digits = style == TwoDigitHours || style == TwoDigitMinutes ? 2 : 1;
  if (style == Minutes || style == TwoDigitMinutes) {
    // Hours run on as minutes: 3661 seconds give "61:01".
    return fmt::format("{:0{}}:{:02}", seconds / 60, digits, seconds % 60);
  }
  // 18429 seconds give 5, 307 % 60 = 7 and 9.
  return fmt::format("{:0{}}:{:02}:{:02}", seconds / 3600, digits, seconds / 60 % 60, seconds % 60);
}
