#pragma once

#include <optional>
#include <string_view>

#include "board/level/map.h"

// Reads a level file, a TMX map as the editor Tiled writes it. If it breaks the rules of level
// maps, returns nullopt and logs one line that says why.
std::optional<Map> ReadMap(std::string_view name, std::string_view text);
