#pragma once

#include <algorithm>
#include <cctype>
#include <string>
#include <vector>

#include "engine/files/fields.h"

// Fields that are called like their members, so that each name is written once. A private member
// `_fadeTime` is the field "FadeTime".
//
//   void Fields(FieldVisitor& field) {
//     FIELDS(Name, Volume, _fadeTime);
//   }
#define FIELDS(...)                                                              \
  do {                                                                           \
    static const std::vector<std::string> fieldNames = FieldNames(#__VA_ARGS__); \
    VisitFieldsByName(field, fieldNames.data(), __VA_ARGS__);                    \
  } while (false)

// The first of a macro's arguments, which stand there as "Name, Volume".
inline std::string_view TakeName(std::string_view& names) {
  const std::string_view name = names.substr(0, names.find(','));
  names.remove_prefix(std::min(names.size(), name.size() + 2));
  return name;
}

inline std::vector<std::string> FieldNames(std::string_view members) {
  std::vector<std::string> names;
  while (!members.empty()) {
    std::string& name = names.emplace_back(TakeName(members));
    if (!name.starts_with('_')) continue;
    name.erase(0, 1);
    name[0] = static_cast<char>(std::toupper(name[0]));
  }
  return names;
}

template <class... T>
void VisitFieldsByName(FieldVisitor& field, const std::string* name, T&... values) {
  (field(*name++, values), ...);
}
