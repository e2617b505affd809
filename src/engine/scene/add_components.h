#pragma once

#include "engine/files/named_fields.h"
#include "engine/scene/component.h"

// Registers components under their class names: ADD_COMPONENTS(types, Image, Label);
#define ADD_COMPONENTS(types, ...) AddNamedComponents<__VA_ARGS__>(types, #__VA_ARGS__)

template <class... T>
void AddNamedComponents(ComponentTypeTable& types, std::string_view names) {
  (types.Add<T>(TakeName(names)), ...);
}
