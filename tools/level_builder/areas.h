#pragma once

#include <vector>

#include "level_source.h"

constexpr int kHiddenArea = 66;
constexpr int kNoArea = -1;

// How the player gets past an obstacle
struct Crossing {
  int before = kNoArea;  // the area from which it is opened
  BoardPos way;          // a step from there toward the area behind

  bool IsUpright() const { return way.y != 0; }
  // Once open, it has a path along its two middle rows, or down its four middle columns if it
  // is upright. `part` counts from its upper left cell.
  bool IsWay(BoardPos part) const {
    return IsUpright() ? part.x >= 1 && part.x <= 4 : part.y == 1 || part.y == 2;
  }
};

// Which area each cell of a level belongs to. Area 0 holds the start; the area behind an
// obstacle has the obstacle's number.
class Areas {
 public:
  explicit Areas(const LevelSource& level);  // throws a LevelError when a part can't be reached

  int At(BoardPos at) const;  // a block belongs to the area that it is reached from
  int Count() const { return static_cast<int>(_crossings.size()); }  // without the hidden one
  const Crossing& CrossingOf(int obstacle) const {
    return _crossings[static_cast<std::size_t>(obstacle)];
  }
  bool IsWay(BoardPos at) const;  // has chips once everything is open
  bool IsOnIsland(BoardPos at) const;

 private:
  std::vector<BoardPos> Fill(BoardPos from, int area);
  bool OpenBehind(const SourceBlock& obstacle);
  void OpenBehindObstacles();
  void FillIslands();
  void PlaceBlocks();

  const LevelSource& _level;
  std::vector<int> _areas;           // row by row
  std::vector<Crossing> _crossings;  // by obstacle
  std::vector<BoardPos> _islands;
};
