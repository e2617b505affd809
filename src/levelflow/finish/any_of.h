#pragma once

#include <vector>

#include "engine/basics/random.h"

// A blank one from an empty list.
template <class T>
T AnyOf(const std::vector<T>& list) {
  return list.empty() ? T() : GameRandom().Pick(list);
}
