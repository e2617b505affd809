#pragma once

#include <cstdint>

// Waits that outlive the program are saved as ticks of the local clock, which may have been fast
// when they began, or set back since. Both functions correct such a value first, so that no wait
// ever takes longer than its length.
std::int64_t TicksLeft(std::int64_t& end, std::int64_t length);  // 0 or less: it is over
std::int64_t TicksSince(std::int64_t& start);                    // never below 0
