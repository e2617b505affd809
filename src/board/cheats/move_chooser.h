#pragma once

#include <functional>
#include <vector>

#include "board/match_board.h"

// What the player owns is enough to open it.
bool CanOpen(MatchBoard& board, const ObstacleUnlockingData& obstacle);
bool CanOpen(MatchBoard& board, const TreasureChest& chest);

// The head of the coded player. It thinks as a person does who takes a match that the board offers,
// prefers one that clears something, and walks on when there is nothing left to clear.
class MoveChooser {
 public:
  enum class Aim { Runes, WholeMap };
  struct Choice {
    Cell *from = nullptr, *to = nullptr;  // none: there is no move
    CellList outOfReach;                  // goals in play that no match comes near: for a power-up
  };
  using Reach = std::function<bool(const Cell&)>;

  MoveChooser(MatchBoard& board, Random& random, Aim aim = Aim::Runes)
      : _board(board), _random(random), _aim(aim) {}

  Choice Choose(const Reach& canTouch = {});

 private:
  CellList Moves(const Reach& canTouch);
  std::vector<int> WaysToGoals();
  bool NeedsATool();
  bool IsBeside(const Cell& cell, const Reach& isIt);
  bool WaitsToBeOpened(const Cell& cell);
  std::size_t IndexOf(const Cell& cell);

  MatchBoard& _board;
  Random& _random;
  Aim _aim;
};
