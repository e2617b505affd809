#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "hud/overview/map_chart.h"

// Paints the land of a map like an old chart: washes of colour that run into each other, strokes
// of ink on them, a beach, an inked coast, and shallows that fade into the sea.
class MapBrush {
 public:
  // The terrains of a cell and up to `kReach` cells around it, row by row. The cell's picture
  // depends only on them and on its place.
  static constexpr int kReach = 2, kWidth = 2 * kReach + 1;
  using Surroundings = std::array<Terrain, kWidth * kWidth>;

  explicit MapBrush(int cellPixels);

  // `pixels` points to the cell's upper left pixel; its rows are `stride` pixels apart.
  void Paint(const Surroundings& around, BoardPos at, std::uint32_t* pixels, int stride) const;

 private:
  // The irregularities of hand and paper at a pixel.
  struct Grain {
    Vec2 drift;  // in cells
    float tone;
  };
  using Stamp = std::vector<float>;  // how much ink lies on each pixel of a cell

  const Stamp* StampOn(Terrain terrain, BoardPos at) const;

  int _side;
  std::vector<Grain> _grain;   // for a patch of cells, which repeats
  std::vector<Stamp> _stamps;  // in the order of the terrains
};
