/*
 * Holds the rules of a tile merging game on a square field, without drawing anything. Move works
 * line by line from the edge the tiles slide to and reports what moved, so that a view can replay
 * it. The caller then adds a tile and asks IsOver. A move that changed something first stores the
 * old field, which UndoStep brings back.
 */
#include "minigames/arcade/vezuveder/vezuveder_game.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <utility>

#include "engine/basics/log.h"
#include "engine/basics/random.h"
#include "minigames/arcade/arcade_game.h"

Swipe RecogniseSwipe(Vec2 way, float minSwipeLength) {
  const float length = std::hypot(way.x, way.y);
  if (length < minSwipeLength) return Swipe::None;
  // A swipe counts if it is within 30 degrees of an axis. (30, 200) is about 202 long, and 30 is
  // less than 101, so it goes up. (100, 100) is slanted and fits neither test.
  if (std::abs(way.x) < length / 2) return way.y > 0 ? Swipe::Up : Swipe::Down;
  if (std::abs(way.y) < length / 2) return way.x < 0 ? Swipe::Left : Swipe::Right;
  return Swipe::None;
}

VezuvederGame::VezuvederGame(Field field) : _field(std::move(field)) {}

std::vector<VezuvederGame::Slide> VezuvederGame::Move(Swipe swipe) {
  constexpr int kLast = FIELD_SIZE - 1;
  Field before = _field;
  std::vector<Slide> slides;
  for (int i = 0; i < FIELD_SIZE; ++i) {
    if (swipe == Swipe::Up) SlideLine({i, 0}, {0, 1}, slides);
    if (swipe == Swipe::Down) SlideLine({i, kLast}, {0, -1}, slides);
    if (swipe == Swipe::Left) SlideLine({0, i}, {1, 0}, slides);
    if (swipe == Swipe::Right) SlideLine({kLast, i}, {-1, 0}, slides);
  }
  if (!slides.empty()) _prevStates.push_back(std::move(before));
  return slides;
}

void VezuvederGame::SlideLine(BoardPos edge, BoardPos inward, std::vector<Slide>& slides) {
  const auto cell = [&](int i) { return BoardPos{edge.x + i * inward.x, edge.y + i * inward.y}; };
  int filled = 0;
  int mergeable = kEmpty;  // the previous tile's level, unless a merge has just made that tile
  for (int i = 0; i < FIELD_SIZE; ++i) {
    // The tile is lifted out before it is put down. Its target is never beyond i, so no tile that
    // is still unread gets overwritten.
    const int level = std::exchange(_field[cell(i)], kEmpty);
    if (level == kEmpty) continue;
    const bool merges = level == mergeable;
    // Levels 0, 0, 1 from the edge become 1, 1: the second tile merges into cell 0, and the third
    // moves to cell 1. It doesn't merge with the new 1, as a tile merges once per move.
    const int to = merges ? filled - 1 : filled++;
    _field[cell(to)] = merges ? level + 1 : level;
    mergeable = merges ? kEmpty : level;
    if (to != i) slides.push_back({cell(i), cell(to), merges});
  }
}

BoardPos VezuvederGame::AddTile(Random& random) {
  std::vector<BoardPos> free = _field.Places();
  std::erase_if(free, [this](BoardPos at) { return _field[at] != kEmpty; });
  const BoardPos at = random.Pick(free);
  // One new tile in ten starts at level 1.
  _field[at] = random.Range(0, 10) == 0 ? 1 : 0;
  return at;
}

bool VezuvederGame::UndoStep() {
  if (_prevStates.empty()) return false;
  // The stored field dates from before the slides, so the tile added after them disappears too.
  _field = std::move(_prevStates.back());
  _prevStates.pop_back();
  return true;
}

int VezuvederGame::HighestLevel() const {
  int highest = 0;
  for (const BoardPos at : _field.Places()) highest = std::max(highest, _field[at]);
  return highest;
}

bool VezuvederGame::IsOver() const {
  return std::ranges::none_of(_field.Places(), [this](BoardPos at) {
    const auto isAlike = [&](BoardPos next) {
      return _field.Contains(next) && _field[next] == _field[at];
    };
    // Looking right and down is enough, since each pair of neighbours is met from its left or
    // upper cell. One empty cell or one equal pair means that the game goes on.
    return _field[at] == kEmpty || isAlike({at.x + 1, at.y}) || isAlike({at.x, at.y + 1});
  });
}

void VezuvederGame::PrintField() const {
  for (int y = 0; y < FIELD_SIZE; ++y) {
    std::string row;
    for (int x = 0; x < FIELD_SIZE; ++x) row += fmt::format("{:3}", _field[{x, y}]);
    LogInfo("{}", row);
  }
}

Reward DrawBuildingReward(int building, Random& random) {
  using enum DailyRewardType;
  // Buildings 4 to 7 bring these in this order, later ones a random one.
  const Reward choices[] = {{DrawResource(random), building * 50},
                            {DRT_Gem, (building - 4) / 4 + 1},
                            {DRT_Refill_PowerUp, 1},
                            {DRT_Refill_Timer, 1}};
  // Building 3 is raised to the first choice and brings 150 of a resource. Building 5 brings 1
  // gem, and from 8 on, a gem reward is at least 2.
  return choices[building < 8 ? std::max(building - 4, 0) : random.Range(0, 4)];
}
