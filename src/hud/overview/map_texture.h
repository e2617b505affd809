#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/drawing/texture.h"
#include "hud/overview/map_chart.h"

// The land of a level, painted cell by cell: its grounds, an inked coast, and mist where it goes
// on. Only cells whose look has changed are painted again.
class MapTexture {
 public:
  MapTexture(int columns, int rows, int cellPixels);

  // Looks at the next rows, going round and round. Returns how many cells it painted.
  int Refresh(CellGrid& cells, bool revealed, int rows);
  const TextureRef& Get() const { return _texture; }

 private:
  // All that a cell's picture depends on: its terrain, and which of its neighbours are land.
  using Look = std::uint16_t;
  using Pixels = std::vector<std::uint32_t>;

  Look LookAt(CellGrid& cells, BoardPos at, bool revealed) const;
  int RefreshRow(CellGrid& cells, bool revealed, int y);
  const Pixels& StampOf(Look look);

  int _columns, _rows, _cellPixels;
  int _nextRow = 0;
  std::vector<Look> _painted;
  std::unordered_map<Look, Pixels> _stamps;
  TextureRef _texture;
};
