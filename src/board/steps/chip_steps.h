#pragma once

#include "board/cell.h"
#include "board/steps/timed_step.h"

class MatchBoard;

// Steps that move chips. They lock their cells and count in `FallCount` while they run, and
// request a refresh when they end.

// A chip falls into a cell below. It belongs there from the start.
class FallCellAction : public TimedStep {
 public:
  FallCellAction(MatchBoard& board, Cell& from, Cell& to);
  void Start() override;
  void End() override;

 private:
  MatchBoard& _board;
  Cell &_from, &_to;
};

// A new chip slides in from above.
class NewCellAction : public TimedStep {
 public:
  NewCellAction(MatchBoard& board, int chip, Cell& cell, float height, bool fadesIn = false);
  void Start() override;
  void End() override;
  void Break() override { SetComplete(); }

 private:
  MatchBoard& _board;
  int _chip;
  Cell& _cell;
  float _height;
  bool _fadesIn;
};

// Two chips change places, or go there and back when that makes no match.
class CCellSwapAction : public TimedStep {
 public:
  CCellSwapAction(MatchBoard& board, Cell& cell1, Cell& cell2, bool andBack);
  void Start() override;
  void End() override;

 private:
  void Exchange();

  MatchBoard& _board;
  Cell &_cell1, &_cell2;
  bool _andBack;
};

// Squashes a chip for a moment after its fall. Its cell stays unlocked.
void LandChip(MatchBoard& board, Cell& cell);
