#pragma once

#include <optional>
#include <vector>

#include "engine/basics/math.h"
#include "minigames/puzzles/grid.h"
#include "shop/rewards/reward.h"

class Random;

enum class Swipe { Up, Down, Left, Right, None };

// `way` leads from the press to the release, with y upward. Short or slanted ones don't count.
Swipe RecogniseSwipe(Vec2 way, float minSwipeLength);

// Tiles with buildings slide over a small field, and two of the same level merge into one of the
// next. Row 0 is the top one.
class VezuvederGame {
 public:
  static constexpr int FIELD_SIZE = 4, kEmpty = -1;
  static constexpr int kLevels = 17;  // no higher building fits on the field
  using Field = minigames::Grid<int>;

  struct Slide {
    BoardPos from, to;
    bool merges = false;  // into the tile that is already at `to`
  };

  explicit VezuvederGame(Field field = Field(FIELD_SIZE, FIELD_SIZE, kEmpty));

  // Returns the slides in order. If there are none, the swipe brings no new tile.
  std::vector<Slide> Move(Swipe swipe);
  BoardPos AddTile(Random& random);  // needs an empty cell
  bool UndoStep();                   // back to before the last move; false at the start

  const Field& Levels() const { return _field; }
  int HighestLevel() const;
  bool IsOver() const;
  void PrintField() const;  // to the log

 private:
  void SlideLine(BoardPos edge, BoardPos inward, std::vector<Slide>& slides);

  Field _field;
  std::vector<Field> _prevStates;
};

// The reward for the first tile of a level. Buildings count from 1, levels from 0.
constexpr int MIN_REWARD_BUILDING_NUM = 3;
Reward DrawBuildingReward(int building, Random& random);
