#pragma once

#include <functional>
#include <set>
#include <vector>

#include "board/match_board.h"

// Whether the player owns enough to open it.
bool CanOpen(MatchBoard& board, const ObstacleUnlockingData& obstacle);
bool CanOpen(MatchBoard& board, const TreasureChest& chest);

// Chooses the coded player's moves as a person would: it heads for the nearest rune, or for
// whatever opens the way to one, and takes the match that helps most. It looks one move ahead,
// sees only the outlines of hidden things, and never jumps.
class MoveChooser {
 public:
  // A player with the aim `WholeMap` also goes for treasure while there are moves to spare,
  // and for all the ground once the runes are found.
  enum class Aim { Runes, WholeMap };
  struct Choice {
    Cell *from = nullptr, *to = nullptr;  // null: there is no move
    CellList outOfReach;  // where a power-up would do more than any match, the best place first
  };
  using Reach = std::function<bool(const Cell&)>;
  using Memory = std::set<const Cell*>;
  // What a player wants besides the runes; empty once it is reached.
  struct Target {
    std::function<bool(const Cell&)> place = {};  // to be cleared or seen
    std::function<float(const Cell&)> chip = {};  // how much it adds to the worth of a match
  };

  // With `seen`, it only knows cells that have been in view, and explores when it sees no goal.
  MoveChooser(MatchBoard& board, Random& random, Aim aim = Aim::Runes, const Memory* seen = nullptr,
              const Target* target = nullptr);

  // The larger `whim`, the more random the choice.
  Choice Choose(const Reach& canTouch = {}, float whim = kWhim);
  bool IsDone() const;  // it would end the level now

 private:
  static constexpr float kWhim = 1.5f;
  // What it wants from a level; each value includes the previous ones.
  enum class Wish { Runes, Treasure, Everything };

  void LookAtObstacles();
  bool HasMovesToSpare() const;
  void FindGoals();
  bool HasSeen(const Cell& cell) const { return !_seen || _seen->contains(&cell); }
  bool IsGoal(const Cell& cell, Wish wish) const;
  bool WaitsToBeOpened(const Cell& cell, Wish wish) const;
  std::vector<int> StepsFrom(CellList cells) const;

  CellList Taken(Cell& from, Cell& to) const;
  void AddRuns(Cell& at, const Cell& partner, CellList& taken) const;
  void AddBlast(BoardPos at, int special, CellList& taken) const;
  float WorthOf(const Cell& cell) const;
  float Gain(const CellList& taken) const;
  float Promise(const CellList& taken) const;
  CellList BetterForPowerUp(float gain) const;

  const ResourceVein* VeinAt(const Cell& cell) const;
  int StepsToGoal(const Cell& cell) const { return _steps[IndexOf(cell)]; }
  std::size_t IndexOf(const Cell& cell) const;

  MatchBoard& _board;
  Random& _random;
  Aim _aim;
  const Memory* _seen;
  const Target* _target = nullptr;
  bool _wantsObstacles = false;
  std::set<int> _areasWithTools;   // in front of an obstacle whose tool is missing
  FlagSet<ResourceType> _lacking;  // to pay for an obstacle
  Wish _wish = Wish::Runes;
  CellList _goals;
  std::vector<int> _steps;  // for each cell, to the nearest goal
};
