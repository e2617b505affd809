#pragma once

#include <climits>
#include <cstdint>
#include <vector>

#include "engine/drawing/texture.h"
#include "hud/overview/map_brush.h"

// The land of a level, painted cell by cell. Only cells whose look has changed are repainted.
class MapTexture {
 public:
  MapTexture(int columns, int rows, int cellPixels);

  // Checks the next rows, starting over after the last, until it has painted about
  // `mostPixels`. Returns the number of cells painted.
  int Refresh(CellGrid& cells, bool revealed, int rows, int mostPixels = INT_MAX);
  const TextureRef& Get() const { return _texture; }

 private:
  std::size_t IndexOf(int x, int y) const;  // also for places around the map
  void LookAtRow(CellGrid& cells, bool revealed, int y);
  int PaintRow(int y);
  void PaintCells(BoardPos first, int count);  // in one row

  int _columns, _rows, _cellPixels;
  int _nextRow = 0;
  MapBrush _brush;
  std::vector<Terrain> _terrains;
  std::vector<std::uint8_t> _isStale;
  std::vector<std::uint32_t> _pixels;
  TextureRef _texture;
};
