#pragma once

#include <string>

#include "board/board_types.h"
#include "board/level/map.h"
#include "board/level/rim.h"

// How a tile of a level's map is drawn
struct TileLook {
  std::string Sprite;  // its path; "" if nothing is visible
  std::string SortingLayer;
  int SortingOrder = 0;
  float Rotation = 0;  // degrees
  Vec2 Scale{1, 1};    // applied before the rotation
};

// Borders vary and some decoration is turned at random, but always in the same way at a place.
TileLook LookOf(const Map& map, const Layer& layer, BoardPos at);
// The map's own tile if it has this piece there, else a plain one.
TileLook LookOf(const Map& map, const RimPiece& piece, BoardPos at);

// On autumn and winter backgrounds, replaces the sprites of green or flowering plants.
std::string InSeason(std::string_view background, const std::string& sprite);

bool IsKnownSheet(std::string_view image);  // the game has its pictures
// The picture of a tile by its place in the tileset: a used-up vein is 6 tiles after the full one.
std::string SpriteOf(const TileSet& set, int index);
