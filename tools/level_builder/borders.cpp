#include "borders.h"

#include <array>
#include <utility>

namespace {

// The eight neighbours, clockwise from above. The odd ones are corners.
constexpr std::array<BoardPos, 8> kAround = {
    {{0, -1}, {1, -1}, {1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}}};
constexpr unsigned N = 1, NE = 2, E = 4, SE = 8, S = 16, SW = 32, W = 64, NW = 128;

struct Border {
  unsigned tile;
  unsigned field;  // where the field lies when the tile is not flipped
};
constexpr Border kBorders[] = {{10, S},
                               {0, SE},
                               {5, S | E},
                               {6, S | E | NW},
                               {7, S | NE},
                               {8, S | NE | NW},
                               {9, S | N},
                               {11, S | W | E},
                               {17, N | E | S | W},
                               {20, SE | SW},
                               {21, SE | NW},
                               {22, SE | SW | NE},
                               {23, NE | SE | SW | NW}};

// The flips of a placed tile, in the upper bits of its number.
constexpr std::uint32_t kHorizontal = 1u << 31, kVertical = 1u << 30, kDiagonal = 1u << 29;

unsigned Flip(unsigned field, std::uint32_t flips) {
  unsigned flipped = 0;
  for (std::size_t i = 0; i < kAround.size(); ++i) {
    if (!(field >> i & 1)) continue;
    BoardPos to = kAround[i];
    if (flips & kDiagonal) std::swap(to.x, to.y);
    if (flips & kHorizontal) to.x = -to.x;
    if (flips & kVertical) to.y = -to.y;
    for (std::size_t k = 0; k < kAround.size(); ++k) flipped |= unsigned{kAround[k] == to} << k;
  }
  return flipped;
}

}  // namespace

std::uint32_t BorderAt(BoardPos at, std::uint32_t firstBorderId,
                       const std::function<bool(BoardPos)>& isField) {
  unsigned field = 0;
  for (std::size_t i = 0; i < kAround.size(); ++i) field |= unsigned{isField(at + kAround[i])} << i;
  // A side hides the corners beside it.
  for (std::size_t i = 0; i < kAround.size(); i += 2) {
    if (field >> i & 1) field &= ~(1u << (i + 1) | 1u << (i + 7) % 8);
  }
  for (const Border& border : kBorders) {
    for (std::uint32_t flips = 0; flips < 8; ++flips) {
      if (Flip(border.field, flips << 29) == field) {
        return (firstBorderId + border.tile) | flips << 29;
      }
    }
  }
  return 0;
}
