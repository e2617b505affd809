#pragma once

#include <vector>

#include "board/board_view.h"
#include "board/view/picture_pool.h"

// What an obstacle, a chest or a vein is shown as: its ground, and the things on that.
struct Block {
  std::vector<Object*> ground, things;

  std::vector<Object*>& Of(bool thing) { return thing ? things : ground; }
};

// The moment in which it turns into something else. What is left of its old look lies over the new
// one, and is given back to the pool.
void PlayOpening(Opening how, const Block& before, const Block& after, PicturePool& pool);

// Some of the things fall already while a tool is at work.
void Fell(Opening how, const std::vector<Object*>& things, PicturePool& pool);
