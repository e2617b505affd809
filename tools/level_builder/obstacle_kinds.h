/*
 * Holds a fixed table of obstacles, each with its sheet numbers and up to four openings, and looks
 * an entry up by name.
 */
#pragma once

#include <algorithm>
#include <array>
#include <string_view>

// An obstacle's pictures, and the ways to open it.
struct ObstacleKind {
  struct Opening {
    std::string_view action;
    bool needsTool = false;
    char vein = 0;  // of the resource that it costs
  };
  std::string_view name;
  int sheet, uprightSheet;  // 0: can't be crossed from top to bottom
  // A kind with fewer than four openings leaves the rest with an empty `action`: "forest" has one
  // real entry and three blank ones.
  std::array<Opening, 4> openings;
};

inline constexpr ObstacleKind::Opening kByTool{"item", true}, kByPuzzle{"minigame"};
inline constexpr ObstacleKind kObstacleKinds[] = {
    {"river", 1, 0, {{kByTool, kByPuzzle, {"resource", false, 'g'}, {"item+resource", true, 'w'}}}},
    {"woodbridge",
     2,
     0,
     {{{"item", true, 'w'}, {"minigame", false, 'w'}, {"resource", false, 'w'}}}},
    {"stonebridge", 3, 0, {{{"item", true, 's'}, {"resource", false, 's'}}}},
    {"waterfall",
     5,
     0,
     {{{"minigame", false, 'w'}, {"resource", true, 'w'}, {"item+resource", true, 'w'}}}},
    {"forest", 6, 26, {kByTool}},
    {"rockpile", 7, 27, {kByTool}},
    {"lians", 8, 28, {kByTool}},
    {"gate", 9, 29, {kByTool, kByPuzzle}},
    {"castle", 10, 30, {kByTool, kByPuzzle}},
    {"watermill", 11, 0, {kByTool, kByPuzzle}},
    {"cave", 12, 32, {kByTool, kByPuzzle}},
    {"fortwall", 13, 33, {kByTool}},
};

// Returns a pointer into the constant table, so it stays valid for the whole run and nobody frees
// it; an unknown name gives null.
inline const ObstacleKind* FindObstacleKind(std::string_view name) {
  const auto found = std::ranges::find(kObstacleKinds, name, &ObstacleKind::name);
  return found == std::end(kObstacleKinds) ? nullptr : found;
}
