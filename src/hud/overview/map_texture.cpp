#include "hud/overview/map_texture.h"

#include <algorithm>

#include "engine/drawing/painter.h"

namespace {

constexpr int kReach = MapBrush::kReach, kWidth = MapBrush::kWidth;

// A covered cell continues the ground of the cell to its left.
Terrain GroundBelow(Terrain left) {
  const bool isGround = left >= Terrain::Floor && left <= Terrain::LevelTile;
  return isGround ? left : Terrain::Floor;
}

}  // namespace

MapTexture::MapTexture(int columns, int rows, int cellPixels)
    : _columns(columns),
      _rows(rows),
      _cellPixels(cellPixels),
      _brush(cellPixels),
      _terrains(static_cast<std::size_t>((columns + 2 * kReach) * (rows + 2 * kReach))),
      _isStale(_terrains.size()),
      _texture(MakeTexture(columns * cellPixels, rows * cellPixels)) {}

int MapTexture::Refresh(CellGrid& cells, bool revealed, int rows, int mostPixels) {
  const int mostCells = mostPixels / (_cellPixels * _cellPixels);
  int painted = 0;
  for (int i = 0; i < std::min(rows, _rows) && painted < mostCells; ++i) {
    LookAtRow(cells, revealed, _nextRow);
    // The last row whose whole surroundings have been checked.
    painted += PaintRow((_nextRow + _rows - kReach) % _rows);
    _nextRow = (_nextRow + 1) % _rows;
  }
  return painted;
}

std::size_t MapTexture::IndexOf(int x, int y) const {
  return static_cast<std::size_t>((y + kReach) * (_columns + 2 * kReach) + x + kReach);
}

void MapTexture::LookAtRow(CellGrid& cells, bool revealed, int y) {
  for (int x = 0; x < _columns; ++x) {
    Terrain terrain = TerrainOf(*cells.Get(x, y), revealed);
    if (terrain == Terrain::Covered) terrain = GroundBelow(_terrains[IndexOf(x - 1, y)]);
    if (std::exchange(_terrains[IndexOf(x, y)], terrain) == terrain) continue;
    for (int dy = -kReach; dy <= kReach; ++dy) {
      std::fill_n(_isStale.begin() + static_cast<int>(IndexOf(x - kReach, y + dy)), kWidth, true);
    }
  }
}

int MapTexture::PaintRow(int y) {
  int painted = 0;
  for (int x = 0; x < _columns; ++x) {
    const int first = x;
    while (x < _columns && std::exchange(_isStale[IndexOf(x, y)], false)) ++x;
    if (x > first) PaintCells({first, y}, x - first);
    painted += x - first;
  }
  return painted;
}

void MapTexture::PaintCells(BoardPos first, int count) {
  const int width = count * _cellPixels;
  _pixels.resize(static_cast<std::size_t>(width * _cellPixels));
  for (int i = 0; i < count; ++i) {
    const BoardPos at{first.x + i, first.y};
    MapBrush::Surroundings around;
    for (int dy = 0; dy < kWidth; ++dy) {
      std::copy_n(&_terrains[IndexOf(at.x - kReach, at.y + dy - kReach)], kWidth,
                  around.begin() + dy * kWidth);
    }
    _brush.Paint(around, at, _pixels.data() + i * _cellPixels, width);
  }
  if (!_texture) return;
  UpdateTexture(*_texture, first.x * _cellPixels, first.y * _cellPixels, width, _cellPixels,
                _pixels.data());
}
