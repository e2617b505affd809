/*
 * Numbers the cells of a level by filling outward from the start and then through one obstacle
 * after another, so that an area's number tells which obstacle leads to it. Islands are filled
 * next with the area that their line names, and blocks are numbered last. Each stage reads what
 * the earlier ones wrote into the same array, where kNoArea means not reached yet. A level that
 * doesn't work out ends in a LevelError.
 */
#include "areas.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

namespace {

constexpr BoardPos kSides[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};

}  // namespace

Areas::Areas(const LevelSource& level)
    : _level(level), _areas(level.cells.size(), kNoArea), _crossings(level.obstacles.size() + 1) {
  Fill(level.Start(), 0);
  OpenBehindObstacles();
  FillIslands();
  for (BoardPos at; at.y < level.height; ++at.y) {
    for (at.x = 0; at.x < level.width; ++at.x) {
      // Marked before the test below, since Fill passes over hidden cells and they could otherwise
      // count as unreachable.
      if (level.At(at).IsHidden())
        _areas[static_cast<std::size_t>(at.y * level.width + at.x)] = kHiddenArea;
      if (!level.At(at).IsClosed() && At(at) == kNoArea) {
        throw LevelError{fmt::format("{}, cell {}: no way leads there", level.name, at.ToString())};
      }
    }
  }
  // Only now is it certain that every open cell has an area, which the blocks beside it take over.
  PlaceBlocks();
}

int Areas::At(BoardPos at) const {
  const bool isInside = at.x >= 0 && at.y >= 0 && at.x < _level.width && at.y < _level.height;
  return isInside ? _areas[static_cast<std::size_t>(at.y * _level.width + at.x)] : kNoArea;
}

bool Areas::IsWay(BoardPos at) const {
  const SourceBlock* block = _level.BlockAt(at);
  if (!block) return !_level.At(at).IsClosed();
  return block->kind == SourceBlock::Obstacle &&
         CrossingOf(block->type - '0').IsWay(at - block->at);
}

bool Areas::IsOnIsland(BoardPos at) const {
  return std::ranges::count(_islands, at) > 0;
}

// Returns the filled cells.
std::vector<BoardPos> Areas::Fill(BoardPos from, int area) {
  std::vector<BoardPos> open{from}, filled;
  while (!open.empty()) {
    const BoardPos at = open.back();
    open.pop_back();
    const SourceCell cell = _level.At(at);
    // A cell can be pushed by several neighbours, so it is tested when it is popped; the second
    // time it already has an area and is dropped.
    if (cell.IsClosed() || cell.IsHidden() || At(at) != kNoArea) continue;
    _areas[static_cast<std::size_t>(at.y * _level.width + at.x)] = area;
    filled.push_back(at);
    for (BoardPos side : kSides) open.push_back(at + side);
  }
  return filled;
}

// Opens an obstacle that has known land at one end and new land at the other.
bool Areas::OpenBehind(const SourceBlock& obstacle) {
  const int id = obstacle.type - '0';
  if (id < 1 || id >= Count()) {
    throw LevelError{fmt::format("{}: no line says what obstacle {} is", _level.name, id)};
  }
  if (CrossingOf(id).before != kNoArea) return false;
  // The cells just outside a block of 6 by 4, at the ends of its two middle rows and its two
  // middle columns. For an obstacle at (10, 5) the first pair is (9, 6) and (16, 6); if (9, 6) is
  // the known end, the way is (1, 0).
  constexpr std::pair<BoardPos, BoardPos> kEnds[] = {
      {{-1, 1}, {6, 1}}, {{-1, 2}, {6, 2}}, {{2, -1}, {2, 4}}, {{3, -1}, {3, 4}}};
  for (const auto& [one, other] : kEnds) {
    BoardPos near = obstacle.at + one, far = obstacle.at + other;
    if (At(near) == kNoArea) std::swap(near, far);
    if (At(near) == kNoArea || At(far) != kNoArea || _level.At(far).IsClosed()) continue;
    const BoardPos way{std::clamp(far.x - near.x, -1, 1), std::clamp(far.y - near.y, -1, 1)};
    _crossings[static_cast<std::size_t>(id)] = {At(near), way};
    Fill(far, id);
    return true;
  }
  return false;
}

void Areas::OpenBehindObstacles() {
  // Goes over the blocks again after a success, because the land behind one obstacle may lie in
  // front of another that is listed earlier. It ends because no obstacle is opened twice.
  for (bool hasOpened = true; hasOpened;) {
    hasOpened = false;
    for (const SourceBlock& block : _level.blocks) {
      if (block.kind == SourceBlock::Obstacle) hasOpened |= OpenBehind(block);
    }
  }
  // The game assumes that the lower-numbered of an obstacle's two areas is in front of it.
  for (int id = 1; id < Count(); ++id) {
    if (CrossingOf(id).before == kNoArea || CrossingOf(id).before > id) {
      throw LevelError{fmt::format("{}: obstacle {} doesn't lead from an earlier area to a new one",
                                   _level.name, id)};
    }
  }
}

void Areas::FillIslands() {
  for (const auto& [area, at] : _level.islands) {
    // Comes back empty when the cell is closed, hidden or already numbered, so an island that is
    // joined to other land is refused.
    const std::vector<BoardPos> cells = Fill(at, area);
    if (cells.empty() || area < 0 || area >= Count()) {
      throw LevelError{fmt::format("{}, cell {}: no island of area {} lies there", _level.name,
                                   at.ToString(), area)};
    }
    _islands.insert(_islands.end(), cells.begin(), cells.end());
  }
}

void Areas::PlaceBlocks() {
  for (const SourceBlock& block : _level.blocks) {
    // An obstacle belongs to the area it is opened from. Any other block takes its area from the
    // first of its cells, row by row, that has open ground beside it; of several open sides the
    // last in kSides counts.
    int area = block.kind == SourceBlock::Obstacle ? CrossingOf(block.type - '0').before : kNoArea;
    for (int i = 0; i < block.width * block.height && area == kNoArea; ++i) {
      const BoardPos part = block.at + BoardPos{i % block.width, i / block.width};
      for (BoardPos side : kSides) {
        if (!_level.At(part + side).IsClosed()) area = At(part + side);
      }
    }
    if (area == kNoArea) {
      throw LevelError{fmt::format("{}, cell {}: this block has no open cell next to it",
                                   _level.name, block.at.ToString())};
    }
    for (int i = 0; i < block.width * block.height; ++i) {
      const BoardPos part = block.at + BoardPos{i % block.width, i / block.width};
      _areas[static_cast<std::size_t>(part.y * _level.width + part.x)] = area;
    }
  }
}
