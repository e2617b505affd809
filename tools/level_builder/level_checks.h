#pragma once

#include <map>
#include <string>
#include <vector>

#include "level_source.h"

// The tool that opens each kind of obstacle
using ObstacleTools = std::map<std::string, std::string>;
ObstacleTools ReadObstacleTools(const std::string& file);

// Returns whatever would stop a player on a finished map: level, place and reason. `text` is the
// content of the map's file.
std::vector<std::string> CheckLevel(const LevelSource& level, const std::string& text,
                                    const ObstacleTools& tools);
