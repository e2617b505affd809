#pragma once

#include <vector>

#include "board/cell.h"
#include "board/view/block_parts.h"
#include "board/view/picture_pool.h"

// A picture of a cell
struct TilePicture {
  Ref<Object> object;
  CellPart part;
  Vec2 home;
  const BlockPart* blockPart = nullptr;  // that it shows, if any
};

// What a cell of an obstacle, a vein or a chest showed before, and what it shows now
struct BlockChange {
  std::vector<TilePicture> before, now;
  float done = 0;  // how much of the opening is over already
};

// Lets the old parts leave and the new ones arrive, one after the other, as their data say.
// Pictures that have left go back to the pool. Returns for each cell the seconds until its new
// ground is visible.
std::vector<float> OpenBlock(std::vector<BlockChange> cells, float middle, const BlockParts& parts,
                             PicturePool& pool);
