#pragma once

#include <string>

#include "board/board_types.h"
#include "board/level/map.h"
#include "board/level/rim.h"

// How a tile of a level's map is drawn, as plain data for whoever draws it.
struct TileLook {
  std::string Sprite;  // its path; "" when nothing is seen there
  std::string SortingLayer;
  int SortingOrder = 0;
  float Rotation = 0;  // degrees
  Vec2 Scale{1, 1};    // applied before the rotation
};

// Borders come in variants and some decoration is turned at random; a place always gives the same.
TileLook LookOf(const Map& map, const Layer& layer, BoardPos at);
// The map's own tile if it has this piece there, else a plain one.
TileLook LookOf(const Map& map, const RimPiece& piece, BoardPos at);

// What is green or in flower looks otherwise before an autumn's or winter's background.
std::string InSeason(std::string_view background, const std::string& sprite);

bool IsKnownSheet(std::string_view image);  // the game has its pictures
// The picture of a tile by its place in the tileset: a used-up vein lies 6 tiles after the full
// one.
std::string SpriteOf(const TileSet& set, int index);
