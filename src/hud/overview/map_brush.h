#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "hud/overview/map_chart.h"

// Paints the land of a map as an old chart shows it: washes of colour that run into each other,
// strokes of ink on them, a beach, an inked coast, and shallows that fade into the sea.
class MapBrush {
 public:
  // What lies on a cell and up to `kReach` cells around it, row by row. Its picture depends on
  // nothing else but its place.
  static constexpr int kReach = 2, kWidth = 2 * kReach + 1;
  using Surroundings = std::array<Terrain, kWidth * kWidth>;

  explicit MapBrush(int cellPixels);

  // `pixels` begin with the cell's upper left one, and lie `stride` apart from row to row.
  void Paint(const Surroundings& around, BoardPos at, std::uint32_t* pixels, int stride) const;

 private:
  // How the hand and the paper stray at a pixel.
  struct Grain {
    Vec2 drift;  // in cells
    float tone;
  };
  using Stamp = std::vector<float>;  // how much ink lies on each pixel of a cell

  const Stamp* StampOn(Terrain terrain, BoardPos at) const;

  int _side;
  std::vector<Grain> _grain;   // of some cells, again and again
  std::vector<Stamp> _stamps;  // in the order of the terrains
};
