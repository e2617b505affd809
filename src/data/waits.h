#pragma once

#include <cstdint>

// Waits that outlive the program are kept as ticks of the local clock, which may have been ahead
// when they began, or gone back since. Both bring such a value back before they answer, so that no
// wait is ever longer than its length.
std::int64_t TicksLeft(std::int64_t& end, std::int64_t length);  // 0 or less: it is over
std::int64_t TicksSince(std::int64_t& start);                    // never below 0
