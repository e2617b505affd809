#include "areas.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

constexpr BoardPos kSides[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};

}  // namespace

Areas::Areas(const LevelSource& level)
    : _level(level),
      _areas(level.cells.size(), kNoArea),
      _before(level.obstacles.size() + 1, kNoArea) {
  Fill(level.Start(), 0);
  OpenBehindObstacles();
  for (BoardPos at; at.y < level.height; ++at.y) {
    for (at.x = 0; at.x < level.width; ++at.x) {
      if (level.At(at).IsHidden())
        _areas[static_cast<std::size_t>(at.y * level.width + at.x)] = kHiddenArea;
      if (!level.At(at).IsClosed() && At(at) == kNoArea) {
        throw LevelError{fmt::format("{}, cell {}: no way leads there", level.name, at.ToString())};
      }
    }
  }
  PlaceBlocks();
}

int Areas::At(BoardPos at) const {
  const bool isInside = at.x >= 0 && at.y >= 0 && at.x < _level.width && at.y < _level.height;
  return isInside ? _areas[static_cast<std::size_t>(at.y * _level.width + at.x)] : kNoArea;
}

void Areas::Fill(BoardPos from, int area) {
  std::vector<BoardPos> open{from};
  while (!open.empty()) {
    const BoardPos at = open.back();
    open.pop_back();
    const SourceCell cell = _level.At(at);
    if (cell.IsClosed() || cell.IsHidden() || At(at) != kNoArea) continue;
    _areas[static_cast<std::size_t>(at.y * _level.width + at.x)] = area;
    for (BoardPos side : kSides) open.push_back(at + side);
  }
}

// An opened obstacle is a way from left to right along its two middle rows.
void Areas::OpenBehindObstacles() {
  for (bool hasOpened = true; hasOpened;) {
    hasOpened = false;
    for (const SourceBlock& block : _level.blocks) {
      const int id = block.type - '0';
      if (block.kind != SourceBlock::Obstacle || id < 1 || id >= Count()) continue;
      if (_before[static_cast<std::size_t>(id)] != kNoArea) continue;
      for (int row : {1, 2}) {
        BoardPos near = block.at + BoardPos{-1, row}, far = block.at + BoardPos{block.width, row};
        if (At(near) == kNoArea) std::swap(near, far);
        if (At(near) == kNoArea || At(far) != kNoArea || _level.At(far).IsClosed()) continue;
        _before[static_cast<std::size_t>(id)] = At(near);
        Fill(far, id);
        hasOpened = true;
        break;
      }
    }
  }
  for (int id = 1; id < Count(); ++id) {
    if (Before(id) == kNoArea) {
      throw LevelError{fmt::format("{}: obstacle {} doesn't lead from a known area to a new one",
                                   _level.name, id)};
    }
  }
}

void Areas::PlaceBlocks() {
  for (const SourceBlock& block : _level.blocks) {
    int area = block.kind == SourceBlock::Obstacle ? Before(block.type - '0') : kNoArea;
    for (int i = 0; i < block.width * block.height && area == kNoArea; ++i) {
      const BoardPos part = block.at + BoardPos{i % block.width, i / block.width};
      for (BoardPos side : kSides) {
        if (!_level.At(part + side).IsClosed()) area = At(part + side);
      }
    }
    if (area == kNoArea) {
      throw LevelError{fmt::format("{}, cell {}: nothing to play on lies beside this block",
                                   _level.name, block.at.ToString())};
    }
    for (int i = 0; i < block.width * block.height; ++i) {
      const BoardPos part = block.at + BoardPos{i % block.width, i / block.width};
      _areas[static_cast<std::size_t>(part.y * _level.width + part.x)] = area;
    }
  }
}
