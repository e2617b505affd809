#include "board/level/rim.h"

#include <array>
#include <cstddef>
#include <utility>

namespace {

// The eight neighbours, clockwise from above. The odd ones are corners.
constexpr std::array<BoardPos, 8> kAround = {
    {{0, -1}, {1, -1}, {1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}}};
constexpr unsigned N = 1, NE = 2, E = 4, SE = 8, S = 16, SW = 32, W = 64, NW = 128;

struct Border {
  int tile;
  unsigned land;  // the neighbours with land when the tile is not flipped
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

unsigned Flip(unsigned land, const RimPiece& piece) {
  unsigned flipped = 0;
  for (std::size_t i = 0; i < kAround.size(); ++i) {
    if (!(land >> i & 1)) continue;
    BoardPos to = kAround[i];
    if (piece.diagonally) std::swap(to.x, to.y);
    if (piece.horizontally) to.x = -to.x;
    if (piece.vertically) to.y = -to.y;
    for (std::size_t k = 0; k < kAround.size(); ++k) flipped |= unsigned{kAround[k] == to} << k;
  }
  return flipped;
}

}  // namespace

std::optional<RimPiece> RimPieceAt(BoardPos at, const std::function<bool(BoardPos)>& isLand) {
  unsigned land = 0;
  for (std::size_t i = 0; i < kAround.size(); ++i) land |= unsigned{isLand(at + kAround[i])} << i;
  if (land == 0) return {};
  // Land at a side hides the corners next to it.
  for (std::size_t i = 0; i < kAround.size(); i += 2) {
    if (land >> i & 1) land &= ~(1u << (i + 1) | 1u << (i + 7) % 8);
  }
  for (const Border& border : kBorders) {
    for (int flips = 0; flips < 8; ++flips) {
      const RimPiece piece{border.tile, (flips & 4) != 0, (flips & 2) != 0, (flips & 1) != 0};
      if (Flip(border.land, piece) == land) return piece;
    }
  }
  return {};
}
