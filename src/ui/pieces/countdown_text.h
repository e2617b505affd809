#pragma once

#include <cstdint>
#include <string>

// Hours may exceed 24.
enum class CountdownStyle {
  Hours,           // "5:07:09"
  TwoDigitHours,   // "05:07:09"
  Minutes,         // "7:09"
  TwoDigitMinutes  // "07:09"
};

// Formats a span in ticks of the calendar clock. A negative one reads as zero.
std::string CountdownText(std::int64_t ticks, CountdownStyle style = CountdownStyle::Hours);
