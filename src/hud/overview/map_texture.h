#pragma once

#include <climits>
#include <cstdint>
#include <vector>

#include "engine/drawing/texture.h"
#include "hud/overview/map_brush.h"

// The land of a level, painted cell by cell. Only cells that look different are painted again.
class MapTexture {
 public:
  MapTexture(int columns, int rows, int cellPixels);

  // Looks at the next rows, going round and round, until it has painted about so many pixels.
  // Returns how many cells it painted.
  int Refresh(CellGrid& cells, bool revealed, int rows, int mostPixels = INT_MAX);
  const TextureRef& Get() const { return _texture; }

 private:
  std::size_t IndexOf(int x, int y) const;  // also of places around the map
  void LookAtRow(CellGrid& cells, bool revealed, int y);
  int PaintRow(int y);
  void PaintCells(BoardPos first, int count);  // beside each other

  int _columns, _rows, _cellPixels;
  int _nextRow = 0;
  MapBrush _brush;
  std::vector<Terrain> _terrains;
  std::vector<std::uint8_t> _isStale;
  std::vector<std::uint32_t> _pixels;
  TextureRef _texture;
};
