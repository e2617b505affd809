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

// What a cell of an obstacle, a vein or a chest showed until now, and what it shows instead
struct BlockChange {
  std::vector<TilePicture> before, now;
  float done = 0;  // how much of the opening is over already
};

// The parts leave and come one after the other, away from the block's middle and back, as their
// data say. What has left is given back to the pool. Gives the seconds until each cell has its new
// ground.
std::vector<float> OpenBlock(std::vector<BlockChange> cells, float middle, const BlockParts& parts,
                             PicturePool& pool);
