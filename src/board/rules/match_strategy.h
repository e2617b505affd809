#pragma once

#include "board/cell.h"
#include "engine/basics/random.h"

class MatchBoard;

// The rules of the chips: what matches, what a blast takes, how chips fall and are replaced, and
// which moves are left.
class MatchStrategy {
 public:
  MatchStrategy(MatchBoard& board, Random& random);

  // One link of a cascade: takes what matches, then lets chips fall and adds new ones. `taken`
  // gets the cells whose chips were taken or hit.
  void CheckBoard(CellList& taken);
  CellList GetMachedCells() const;  // the cells of all current runs of three or more

  // ---- What the player can do
  static bool CanSelect(const Cell* cell);
  static bool CanSwap(const Cell* cell1, const Cell* cell2);
  // Two cells for each swap inside the rectangle that makes a run.
  CellList GetCanMatch(const BoardRect& rect) const;
  CellList FindMoveInReach() const;  // the two cells of a move that a finger can make, or none

  // ---- Special chips
  bool IsFieldContainsBombsOrAmphoras() const;
  bool IsFieldContainsPortalGems() const;
  void BlowAllBombsBeforeFinish();

  // ---- New chips
  int GetFreqChipId();                      // any colour of this level
  int GetNextChipId(BoardPos at);           // tries not to match to the left and above
  int GetExcistingNextChipId(BoardPos at);  // tries not to match at all
  void InitChipAsFalling(Cell& cell);       // picks a chip if the map allows any

  // ---- Hints
  void Update(float seconds);
  void SetCheckNoMoreMove(bool isOn) { _checkMoreMove = isOn; }
  void NoMoreMove();
  void DelayHint();  // the player has jumped to another place

 private:
  void CheckMatch(CellList& taken);
  void TakeSwappedSpecials(CellList& taken);
  void ScoreAndMakeSpecials(CellList& taken);
  void MakeSpecialChip(CellList& taken, const CellList& run);
  template <class T>
  int PickChip(int redraws, T isTaken);

  MatchBoard& _board;
  Random& _random;
  bool _checkMoreMove = false;
  float _stateTime = 0;  // seconds at rest
  float _hintTimer = 0;  // seconds since the last hint
};
