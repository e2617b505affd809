#pragma once

#include <cstdint>
#include <string>

// Hours are not cut off at a day.
enum class CountdownStyle {
  Hours,           // "5:07:09"
  TwoDigitHours,   // "05:07:09"
  Minutes,         // "7:09"
  TwoDigitMinutes  // "07:09"
};

// A span in the ticks of the calendar clock; one that is over reads as zero.
std::string CountdownText(std::int64_t ticks, CountdownStyle style = CountdownStyle::Hours);
