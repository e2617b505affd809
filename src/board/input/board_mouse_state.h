#pragma once

#include "engine/basics/math.h"

// What the pointer currently does to the board: it moves chips, or it aims a power-up. Positions
// are screen pixels from the lower left corner.
class BoardMouseStateBase {
 public:
  enum BoardMouseStateType { BMST_None, BMST_Matching, BMST_PowerUp };

  virtual ~BoardMouseStateBase() = default;
  virtual BoardMouseStateType GetStateType() const { return BMST_None; }

  // With button 0, the press belongs to the board. With button 1, it began or ended elsewhere.
  virtual void MouseDown(Vec2, int /*button*/) {}
  virtual void MouseMove(Vec2) {}  // each frame on the board, pressed or not
  virtual void MouseLeave(Vec2 to) { MouseMove(to); }
  virtual void MouseUp(Vec2, int /*button*/) {}
  virtual void MouseDoubleClick(Vec2) {}
  virtual void OnDestroy() {}  // another state takes over: hide what this one shows
};
