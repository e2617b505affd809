#pragma once

#include "board/cell.h"

class MatchBoard;

// A set of rules that is plugged into a level: obstacles, chests, the level's end. The board calls
// all of them in the order in which they were added.
class IBoardStrategy {
 public:
  virtual ~IBoardStrategy() = default;

  virtual void OnInit(MatchBoard&) {}  // every cell is ready
  virtual void OnUnInit() {}
  virtual void Update(MatchBoard&, float /*seconds*/) {}
  // Chips were taken. `lastCell` is where the player's last swap began, or zero.
  virtual void OnMatch(MatchBoard&, RefreshType, BoardPos /*lastCell*/, const CellList&) {}
  virtual void OnSetValue(MatchBoard&, BoardValueType, int /*id*/, float /*value*/, BoardPos) {}
  // The level is about to be saved, or is won: whatever is still to be handed over or counted
  // must be now, without showing it.
  virtual void Settle(MatchBoard&) {}
  virtual bool IsSettled() const { return true; }  // nothing of that kind is left
};
