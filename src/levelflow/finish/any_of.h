#pragma once

#include <vector>

#include "engine/basics/random.h"

// Picks a random entry. Returns a blank one if the list is empty.
template <class T>
T AnyOf(const std::vector<T>& list) {
  return list.empty() ? T() : GameRandom().Pick(list);
}
