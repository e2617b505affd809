#pragma once

#include <functional>
#include <optional>

#include "data/board_records.h"

// A tile of the border sheet, and how it is flipped.
struct RimPiece {
  int tile = 0;
  bool horizontally = false, vertically = false, diagonally = false;

  bool operator==(const RimPiece&) const = default;
};

// The rim's piece on a cell outside the land; nullopt if no land is next to it.
std::optional<RimPiece> RimPieceAt(BoardPos at, const std::function<bool(BoardPos)>& isLand);
