#include "data/waits.h"

#include <algorithm>

#include "engine/machine/platform.h"

std::int64_t TicksLeft(std::int64_t& end, std::int64_t length) {
  const std::int64_t now = LocalTicks();
  end = std::min(end, now + length);
  return end - now;
}

std::int64_t TicksSince(std::int64_t& start) {
  const std::int64_t now = LocalTicks();
  start = std::min(start, now);
  return now - start;
}
