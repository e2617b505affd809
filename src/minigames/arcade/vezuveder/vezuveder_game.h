#pragma once

#include <optional>
#include <vector>

#include "engine/basics/math.h"
#include "minigames/puzzles/grid.h"
#include "shop/rewards/reward.h"

class Random;

enum class Swipe { Up, Down, Left, Right, None };

// `way` leads from the press to the release, with y upward. A short or slanted one is no swipe.
Swipe RecogniseSwipe(Vec2 way, float minSwipeLength);

// Tiles with buildings slide over a small field, and two of a level make one of the next. Row 0 is
// the upper one.
class VezuvederGame {
 public:
  static constexpr int FIELD_SIZE = 4, kEmpty = -1;
  static constexpr int kLevels = 17;  // no higher building fits on the field
  using Field = minigames::Grid<int>;

  struct Slide {
    BoardPos from, to;
    bool merges = false;  // into the tile that lies there
  };

  explicit VezuvederGame(Field field = Field(FIELD_SIZE, FIELD_SIZE, kEmpty));

  // In the order in which they are made. None: the swipe changes nothing, and brings no tile.
  std::vector<Slide> Move(Swipe swipe);
  BoardPos AddTile(Random& random);  // there has to be room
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

// What the first tile of a level brings. The buildings count from 1, the levels from 0.
constexpr int MIN_REWARD_BUILDING_NUM = 3;
Reward DrawBuildingReward(int building, Random& random);
