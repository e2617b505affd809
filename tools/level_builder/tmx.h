#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "data/board_records.h"

// A map as the editor Tiled stores it.

using TmxProperties = std::vector<std::pair<std::string, std::string>>;

struct TmxTileSet {
  std::string image;  // file name without folder and extension
  int columns = 0, rows = 0;
  std::uint32_t firstId = 1;
  std::map<int, TmxProperties> tiles;
};

struct TmxLayer {
  std::string name;
  TmxProperties properties;
  std::vector<std::uint32_t> ids;  // row by row
};

struct TmxMap {
  int width = 0, height = 0;
  TmxProperties properties;
  std::vector<TmxTileSet> tileSets;
  std::vector<TmxLayer> layers;

  std::uint32_t AddTileSet(TmxTileSet set);  // returns its first id; no image is added twice
  void Place(const std::string& layer, BoardPos at, std::uint32_t id);
  TmxLayer& LayerOf(const std::string& name);  // created if it is missing
  // `imageFolder` is where the editor finds the pictures of the tilesets.
  std::string Text(const std::string& imageFolder) const;
};
