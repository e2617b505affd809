#pragma once

#include <vector>

#include "level_source.h"

constexpr int kHiddenArea = 66;
constexpr int kNoArea = -1;

// Which area each cell of a level belongs to. Area 0 holds the start; an obstacle closes the area
// of its own number, which is whatever lies behind it.
class Areas {
 public:
  explicit Areas(const LevelSource& level);  // throws a LevelError when a part can't be reached

  int At(BoardPos at) const;  // of blocks too: the area that they stand in
  int Before(int obstacle) const { return _before[static_cast<std::size_t>(obstacle)]; }
  int Count() const { return static_cast<int>(_before.size()); }  // without the hidden one

 private:
  void Fill(BoardPos from, int area);
  void OpenBehindObstacles();
  void PlaceBlocks();

  const LevelSource& _level;
  std::vector<int> _areas;            // row by row
  std::vector<int> _before{kNoArea};  // by obstacle: the area from which it is opened
};
