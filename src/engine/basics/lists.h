#pragma once

#include <algorithm>
#include <vector>

template <class T, class U>
bool Contains(const std::vector<T>& list, const U& value) {
  return std::ranges::find(list, value) != list.end();
}

template <class T>
void AddOnce(std::vector<T>& list, const T& value) {
  if (!Contains(list, value)) list.push_back(value);
}

// Removes the first of several equal ones. Returns false if there is none.
template <class T>
bool RemoveOne(std::vector<T>& list, const T& value) {
  const auto found = std::ranges::find(list, value);
  if (found == list.end()) return false;
  list.erase(found);
  return true;
}
