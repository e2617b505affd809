#pragma once

#include <algorithm>

#include "engine/files/fields.h"

// Fields named after their members, so that each name is written only once. A private member's
// underscore is replaced by a capital letter:
//
//   void Fields(FieldVisitor& field) {
//     FIELDS(Name, _volume);  // "Name" and "Volume"
//   }
#define FIELDS(...) VisitFieldsByName<#__VA_ARGS__>(field, __VA_ARGS__)

template <std::size_t size>
struct FieldNames {
  char list[size] = {};

  constexpr FieldNames(const char (&members)[size]) {
    char* end = list;
    for (std::size_t i = 0; i < size; ++i) {
      const bool isPrivate = members[i] == '_' && (i == 0 || members[i - 1] == ' ');
      *end++ = isPrivate ? static_cast<char>(members[++i] - 'a' + 'A') : members[i];
    }
  }
};

// Removes the first of a macro's arguments from `names` and returns it.
inline std::string_view TakeName(std::string_view& names) {
  const std::string_view name = names.substr(0, names.find(','));
  names.remove_prefix(std::min(names.size(), name.size() + 2));  // ", "
  return name;
}

template <FieldNames members, class... T>
void VisitFieldsByName(FieldVisitor& field, T&... values) {
  std::string_view names = members.list;
  (field(TakeName(names), values), ...);
}
