#include "hud/overview/map_texture.h"

#include <algorithm>

#include "engine/drawing/painter.h"

namespace {

constexpr BoardPos kAround[] = {{-1, -1}, {0, -1}, {1, -1}, {-1, 0},
                                {1, 0},   {-1, 1}, {0, 1},  {1, 1}};

constexpr Color Hex(unsigned rgb, float alpha = 1) {
  return {float(rgb >> 16) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
}

struct Paint {
  Color body, seam;  // the same for what is one block
};
// In the order of Terrain, from Distant on
constexpr Paint kPaints[] = {
    {Hex(0xc2c9a8), Hex(0xbac2a0)}, {Hex(0xf6e5be), Hex(0xecd8aa)}, {Hex(0xb98a5a), Hex(0xae7f50)},
    {Hex(0xa9d372), Hex(0x9dc867)}, {Hex(0xf3b56a), Hex(0xe9a95c)}, {Hex(0x8fd6d2), Hex(0x7cc9c6)},
    {Hex(0xc98a4b), Hex(0x7a4a22)}, {Hex(0xcdeeff), Hex(0xaedcf4)}, {Hex(0xb7bdc3), Hex(0x9aa2ab)},
    {Hex(0xd9c193), Hex(0xd9c193)}, {Hex(0xd9c193), Hex(0xd9c193)}, {Hex(0xd9c193), Hex(0xd9c193)},
    {Hex(0xe4d2a8), Hex(0xe4d2a8)},
};
constexpr Color kMist = Hex(0xdbe6d6), kInk = Hex(0x3a1d0c), kSurf = Hex(0xbfe6ea);

bool IsLand(Terrain terrain) {
  return terrain > Terrain::Fog;
}

float Ramp(float value, float from, float to) {
  return std::clamp((value - from) / (to - from), 0.0f, 1.0f);
}

// From a point of a cell, whose middle is (0, 0), to the nearest of these neighbours; in cells.
float DistanceToLand(Vec2 point, unsigned neighbours) {
  float nearest = 1;
  for (const BoardPos step : kAround) {
    const Vec2 way = point - step.ToVec2();
    const Vec2 gap{std::max(std::abs(way.x) - 0.5f, 0.0f), std::max(std::abs(way.y) - 0.5f, 0.0f)};
    if (neighbours & 1) nearest = std::min(nearest, gap.Length());
    neighbours >>= 1;
  }
  return nearest;
}

// `blur`: the width of a pixel, over which edges are smoothed.
Color ColorAt(Terrain terrain, unsigned neighbours, Vec2 point, float blur) {
  if (IsLand(terrain)) {
    constexpr float kCorner = 0.16f, kHalf = 0.46f;
    const Paint& paint = kPaints[static_cast<int>(terrain) - static_cast<int>(Terrain::Distant)];
    const Vec2 corner{std::max(std::abs(point.x) - kHalf + kCorner, 0.0f),
                      std::max(std::abs(point.y) - kHalf + kCorner, 0.0f)};
    return Lerp(paint.body, paint.seam, Ramp(corner.Length() - kCorner, -blur, blur));
  }
  const float away = DistanceToLand(point, neighbours);
  if (terrain == Terrain::Fog) return kMist.WithAlpha(0.85f * (1 - away) * (1 - away));
  constexpr float kInkWidth = 0.22f, kSurfAlpha = 0.6f;  // an inked coast in shallow water
  const float isSurf = Ramp(away, kInkWidth - blur, kInkWidth + blur);
  return Lerp(kInk, kSurf, isSurf)
      .WithAlpha(std::lerp(1.0f, kSurfAlpha * (1 - Ramp(away, kInkWidth, 1)), isSurf));
}

std::uint32_t Packed(Color color) {
  const auto byte = [](float share) { return static_cast<std::uint32_t>(share * 255 + 0.5f); };
  return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
}

}  // namespace

MapTexture::MapTexture(int columns, int rows, int cellPixels)
    : _columns(columns),
      _rows(rows),
      _cellPixels(cellPixels),
      _painted(static_cast<std::size_t>(columns * rows)),
      _texture(MakeTexture(columns * cellPixels, rows * cellPixels)) {}

int MapTexture::Refresh(CellGrid& cells, bool revealed, int rows) {
  int painted = 0;
  for (int i = 0; i < std::min(rows, _rows); ++i) {
    painted += RefreshRow(cells, revealed, _nextRow);
    _nextRow = (_nextRow + 1) % _rows;
  }
  return painted;
}

// 0 is a clear cell, as the texture begins.
MapTexture::Look MapTexture::LookAt(CellGrid& cells, BoardPos at, bool revealed) const {
  const Terrain terrain = TerrainOf(*cells.Get(at), revealed);
  unsigned neighbours = 0;
  for (unsigned bit = 0; bit < std::size(kAround) && !IsLand(terrain); ++bit) {
    const Cell* beside = cells.Get(at + kAround[bit]);
    if (beside && IsLand(TerrainOf(*beside, revealed))) neighbours |= 1u << bit;
  }
  if (!IsLand(terrain) && neighbours == 0) return 0;
  return static_cast<Look>(static_cast<unsigned>(terrain) << 8 | neighbours);
}

int MapTexture::RefreshRow(CellGrid& cells, bool revealed, int y) {
  Look* row = _painted.data() + y * _columns;
  int first = _columns, last = -1;
  for (int x = 0; x < _columns; ++x) {
    const Look look = LookAt(cells, {x, y}, revealed);
    if (std::exchange(row[x], look) == look) continue;
    first = std::min(first, x);
    last = x;
  }
  if (last < 0) return 0;

  const int count = last - first + 1, side = _cellPixels, width = count * side;
  Pixels strip(static_cast<std::size_t>(width * side));
  for (int i = 0; i < count; ++i) {
    const Pixels& stamp = StampOf(row[first + i]);
    for (int line = 0; line < side; ++line) {
      std::copy_n(stamp.data() + line * side, side, strip.data() + line * width + i * side);
    }
  }
  if (_texture) UpdateTexture(*_texture, first * side, y * side, width, side, strip.data());
  return count;
}

const MapTexture::Pixels& MapTexture::StampOf(Look look) {
  Pixels& stamp = _stamps[look];
  if (!stamp.empty()) return stamp;
  const float pixel = 1 / static_cast<float>(_cellPixels);
  for (int y = 0; y < _cellPixels; ++y) {
    for (int x = 0; x < _cellPixels; ++x) {
      const Vec2 point = (BoardPos{x, y}.ToVec2() + Vec2{0.5f, 0.5f}) * pixel - Vec2{0.5f, 0.5f};
      stamp.push_back(
          Packed(ColorAt(static_cast<Terrain>(look >> 8), look & 255u, point, pixel / 2)));
    }
  }
  return stamp;
}
