#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "board/cell.h"
#include "board/level/islands.h"

class MatchBoard;
struct MatchBoardData;

// What the maps of a level show. A revealed map also has the land that nobody has seen yet, and all
// runes. Places on a map count in cells from the board's upper left corner, y downward.

enum class Terrain : std::uint8_t {
  Void,
  Fog,      // land that is still to be explored
  Distant,  // the same on a revealed map
  Floor,
  Dirt,
  Grass,
  Sand,
  LevelTile,
  Crate,
  Ice,
  Rock,
  Ruin,     // what is left of an obstacle, a vein or a chest
  Covered,  // by one of these: the ground beside it goes on below
};
Terrain TerrainOf(const Cell& cell, bool revealed);

// A picture that stands on the map.
struct MapMark {
  std::string_view sprite;
  Vec2 at;
  float size;
};
std::vector<MapMark> MarksOf(MatchBoard& board, bool revealed);
// No way leads to an island, so a cloud tells where one can be jumped to and nobody has been yet.
std::optional<MapMark> CloudOver(const Island& island, CellGrid& cells);

// A place that pulses on the overview: where an item lies hidden, for a player who has built the
// map room, or an obstacle that could be opened now.
struct MapHighlight {
  BoardPos at;
  float alpha;
};
std::vector<MapHighlight> HiddenItemHighlights(MatchBoard& board);
std::vector<MapHighlight> ObstacleHighlights(MatchBoard& board);

// How the box around all areas lies on the overview's picture, which spans -512 to 512.
struct OverviewGeometry {
  OverviewGeometry(const MatchBoardData& data, BoardPos boardSize);

  float CameraSize() const;
  float PixelsPerCell() const { return 385 / CameraSize(); }
  std::optional<BoardPos> CellAt(Vec2 point) const;  // none beside the picture

  BoardPos center, size;
};
