#pragma once

#include <algorithm>

#include "engine/scene/component.h"

// Makes components known by the names of their classes: ADD_COMPONENTS(types, Image, Label);
#define ADD_COMPONENTS(types, ...) AddNamedComponents<__VA_ARGS__>(types, #__VA_ARGS__)

template <class... T>
void AddNamedComponents(ComponentTypeTable& types, std::string_view names) {
  const auto next = [&names] {
    const std::string_view name = names.substr(0, names.find(','));
    names.remove_prefix(std::min(names.size(), name.size() + 2));  // ", "
    return name;
  };
  (types.Add<T>(next()), ...);
}
