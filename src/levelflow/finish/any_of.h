#pragma once

#include <vector>

#include "engine/basics/random.h"

// A blank one from an empty list.
template <class T>
T AnyOf(const std::vector<T>& list) {
  if (list.empty()) return {};
  return list[static_cast<std::size_t>(GameRandom().Range(0, static_cast<int>(list.size())))];
}
