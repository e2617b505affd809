#pragma once

#include <algorithm>

#include "engine/files/fields.h"

// Fields that are called like their members, so that each name is written once:
//
//   void Fields(FieldVisitor& field) {
//     FIELDS(Name, Volume);
//   }
#define FIELDS(...) VisitFieldsByName(field, #__VA_ARGS__, __VA_ARGS__)

template <class... T>
void VisitFieldsByName(FieldVisitor& field, std::string_view names, T&... values) {
  const auto next = [&names] {
    const std::string_view name = names.substr(0, names.find(','));
    names.remove_prefix(std::min(names.size(), name.size() + 2));  // ", "
    return name;
  };
  (field(next(), values), ...);
}
