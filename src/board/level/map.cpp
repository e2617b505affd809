/*
 * Looks up and converts the texts that a map's author entered. Add stores names and values in
 * lower case, and the getters go through Find, a linear search that ignores case; numbers are
 * parsed anew at each request.
 */
#include "board/level/map.h"

#include <algorithm>
#include <charconv>
#include <cstdio>

namespace {

char ToLower(char letter) {
  return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter - 'A' + 'a') : letter;
}

std::string LowerCase(std::string_view text) {
  std::string lower(text);
  std::ranges::transform(lower, lower.begin(), ToLower);
  return lower;
}

template <class Number>
Number NumberIn(std::string_view text) {
  Number number = 0;
  const char* end = text.data() + text.size();
  const auto result = std::from_chars(text.data(), end, number);
  // The whole text has to be the number: "12px", " 12" and a value too large for the type all give
  // 0.
  return result.ec == std::errc() && result.ptr == end ? number : 0;
}

}  // namespace

bool PropertyCollection::Add(std::string_view name, std::string_view value) {
  std::string lowerValue = LowerCase(value);
  // The first value stays; a repeat is accepted if it differs at most in case.
  if (const std::string* known = Find(name)) return *known == lowerValue;
  _entries.emplace_back(LowerCase(name), std::move(lowerValue));
  return true;
}

std::string PropertyCollection::GetPropertyAsString(std::string_view name) const {
  const std::string* value = Find(name);
  return value ? *value : std::string();
}

int PropertyCollection::GetPropertyAsInt(std::string_view name) const {
  return NumberIn<int>(GetPropertyAsString(name));
}

float PropertyCollection::GetPropertyAsFloat(std::string_view name) const {
  return NumberIn<float>(GetPropertyAsString(name));
}

bool PropertyCollection::GetPropertyAsBoolean(std::string_view name) const {
  return GetPropertyAsString(name) == "true";
}

const std::string* PropertyCollection::Find(std::string_view name) const {
  const auto found = std::ranges::find_if(_entries, [&](const Entry& entry) {
    // Stored names are in lower case already, so just the requested one is converted.
    return std::ranges::equal(entry.first, name, {}, {}, ToLower);
  });
  return found == _entries.end() ? nullptr : &found->second;
}

std::optional<int> Map::SecondsToPlay() const {
  const std::string timer = Properties.GetPropertyAsString("Timer");
  int hours = 0, minutes = 0, seconds = 0;
  // All three parts must be there, even though the hours aren't counted. The width of 3 keeps each
  // part small enough for the sum to fit an int.
  if (std::sscanf(timer.c_str(), "%3d:%3d:%3d", &hours, &minutes, &seconds) != 3) return {};
  return minutes * 60 + seconds;
}
