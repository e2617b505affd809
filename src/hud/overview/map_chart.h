#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "board/cell.h"
#include "board/level/islands.h"

class MatchBoard;
struct MatchBoardData;

// The contents of a level's maps. A revealed map also shows unexplored land and all runes.
// Places on a map are in cells from the board's upper left corner, y downward.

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
  Covered,  // by one of these; drawn as the ground beside it
};
Terrain TerrainOf(const Cell& cell, bool revealed);

// A picture on the map.
struct MapMark {
  std::string_view sprite;
  Vec2 at;
  float size;
};
std::vector<MapMark> MarksOf(MatchBoard& board, bool revealed);
// The cloud over an island that nobody has visited yet: it can only be reached by a jump.
std::optional<MapMark> CloudOver(const Island& island, CellGrid& cells);

// A place that pulses on the overview: a hidden item, if the player has built the map room, or
// an obstacle that can be opened now.
struct MapHighlight {
  BoardPos at;
  float alpha;
};
std::vector<MapHighlight> HiddenItemHighlights(MatchBoard& board);
std::vector<MapHighlight> ObstacleHighlights(MatchBoard& board);

// Places the box around all areas on the overview's picture, which spans -512 to 512.
struct OverviewGeometry {
  OverviewGeometry(const MatchBoardData& data, BoardPos boardSize);

  float CameraSize() const;
  float PixelsPerCell() const { return 385 / CameraSize(); }
  std::optional<BoardPos> CellAt(Vec2 point) const;  // nullopt outside the picture

  BoardPos center, size;
};
