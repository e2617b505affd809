#pragma once

#include <optional>
#include <string_view>

#include "board/level/map.h"

// Reads a level file, which is a TMX map as the editor Tiled writes it. One that breaks the rules
// of level maps gives nothing, and one log line that says why.
std::optional<Map> ReadMap(std::string_view name, std::string_view text);
