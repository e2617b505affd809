#pragma once

#include "board/cell.h"
#include "board/steps/timed_step.h"

class MatchBoard;

// Completes a GetTileAction that has begun on the cell, if there is one.
void FinishTile(MatchBoard& board, Cell& cell);

// Takes chips. A chip under ice or a chain stays, and loses a layer instead.
class GetCellAction : public TimedStep {
 public:
  GetCellAction(MatchBoard& board, CellList cells, bool showEffect = true);

  void SetDuration(float seconds) { _endTime = seconds; }
  void Start() override;
  void Update(float seconds) override;
  void End() override;

 private:
  bool BreakLayers(Cell& cell);  // whether the chip stays
  void RemoveChips();
  void Unlock(Cell& cell);
  void TryRecreateSpecialChip(Cell& cell);

  MatchBoard& _board;
  CellList _cells;        // whose chips are taken
  CellList _lockedCells;  // whose chips stay
  CellList _amphoras, _bombs;
  bool _showEffect;
  bool _chipsRemoved = false;
};

// Takes the ground or the blocker of a cell at once; what was below appears a frame later. A
// second step for the same tile does nothing.
class GetTileAction : public QAction {
 public:
  GetTileAction(MatchBoard& board, Cell& cell) : _board(board), _cell(cell) {}

  void Start() override;
  void End() override { FinishTile(_board, _cell); }

 private:
  void HideMandatoryItem();
  void CountTile();

  MatchBoard& _board;
  Cell& _cell;
};
