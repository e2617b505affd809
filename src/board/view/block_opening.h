#pragma once

#include <vector>

#include "board/view/block_parts.h"
#include "board/view/picture_pool.h"

// The moments in which a block turns into something else: its parts leave and come one after the
// other, as their data say. What has left is given back to the pool.
class BlockOpening {
 public:
  BlockOpening(const BlockParts& parts, PicturePool& pool) : _parts(parts), _pool(pool) {}

  // `done`: how much of the opening is over already. Gives the seconds until the part is there.
  float Come(Object& picture, const BlockPart& part, float done);
  void Leave(Object& picture, const BlockPart& part, float done);
  // The old ground lies over the new one, but under all parts, until most of them have left. Call
  // it last. Gives the seconds until the new ground is seen.
  float LeaveGround(const std::vector<Object*>& ground);

 private:
  const BlockParts& _parts;
  PicturePool& _pool;
  float _longest = 0;  // seconds that a part needs to leave
};
