#pragma once

#include <cstdint>
#include <functional>

#include "data/board_records.h"

// The tile of the border sheet, with its flips as a map file writes them, that makes the rim on a
// closed cell. `isField` tells which cells lie inside the rim. 0 when none of them is near.
std::uint32_t BorderAt(BoardPos at, std::uint32_t firstBorderId,
                       const std::function<bool(BoardPos)>& isField);
