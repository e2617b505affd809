#pragma once

#include <map>
#include <string>
#include <vector>

#include "level_source.h"

// The tool that opens each kind of obstacle
using ObstacleTools = std::map<std::string, std::string>;
ObstacleTools ReadObstacleTools(const std::string& file);

// Plays through a finished map and tells what would stop a player: level, place and reason. `text`
// is the map's file.
std::vector<std::string> CheckLevel(const LevelSource& level, const std::string& text,
                                    const ObstacleTools& tools);
