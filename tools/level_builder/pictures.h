#pragma once

#include <memory>
#include <string>

#include "board/cell.h"
#include "board/level/map.h"
#include "tmx.h"

// Draws the game's pictures from the SVG files under `content`/art.
class Pictures {
 public:
  explicit Pictures(std::string content);
  ~Pictures();

  // The pictures of a tileset on one sheet, for the map editor
  void SaveTileSet(const TmxTileSet& tiles, const std::string& file);
  // A level as the player sees it once all areas are open
  void SaveLevel(const Map& map, CellGrid& cells, const std::string& file, double scale);

 private:
  struct Impl;
  std::unique_ptr<Impl> _impl;
};
