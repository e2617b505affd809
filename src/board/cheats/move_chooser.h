#pragma once

#include <functional>
#include <set>
#include <vector>

#include "board/match_board.h"

bool NeedsTool(const ObstacleUnlockingData& obstacle);
// What the player owns is enough to open it.
bool CanOpen(MatchBoard& board, const ObstacleUnlockingData& obstacle);
bool CanOpen(MatchBoard& board, const TreasureChest& chest);

// The head of the coded player. It thinks as a person does: it makes for the nearest rune, or for
// what opens the way to one, and takes the match that does most on the way. It looks one move
// ahead, knows of hidden things only their outlines, and never jumps.
class MoveChooser {
 public:
  // Who is out for the whole map also goes for treasure while there are moves to spare, and for
  // all the ground once the runes are out.
  enum class Aim { Runes, WholeMap };
  struct Choice {
    Cell *from = nullptr, *to = nullptr;  // none: there is no move
    CellList outOfReach;  // where a power-up would do more than any match, the best place first
  };
  using Reach = std::function<bool(const Cell&)>;
  using Memory = std::set<const Cell*>;
  // What a player is out for besides the runes; empty once it is reached.
  struct Target {
    std::function<bool(const Cell&)> place = {};  // to be cleared or seen
    std::function<float(const Cell&)> chip = {};  // what it adds to a match
  };

  // With a memory it knows only of what has been in view, and first looks for more.
  MoveChooser(MatchBoard& board, Random& random, Aim aim = Aim::Runes, const Memory* seen = nullptr,
              const Target* target = nullptr);

  // The more `whim` there is, the less it matters what a move does.
  Choice Choose(const Reach& canTouch = {}, float whim = kWhim);
  bool IsDone() const;  // it would end the level now

 private:
  static constexpr float kWhim = 1.5f;
  // How much it asks of a level; each step includes the ones before it.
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
