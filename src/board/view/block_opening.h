#pragma once

#include <vector>

#include "board/board_view.h"
#include "board/view/picture_pool.h"

// The moment in which an obstacle, a chest or a vein turns into something else. `before` are the
// pieces of its old picture, which lie over those of the new one and are given back to the pool.
void PlayOpening(Opening how, const std::vector<Object*>& before, const std::vector<Object*>& after,
                 PicturePool& pool);
