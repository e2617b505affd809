#pragma once

#include "engine/basics/math.h"

// What the pointer does to the board at present: it moves chips, or it aims a power-up. Positions
// are screen pixels from the lower left corner.
class BoardMouseStateBase {
 public:
  enum BoardMouseStateType { BMST_None, BMST_Matching, BMST_PowerUp };

  virtual ~BoardMouseStateBase() = default;
  virtual BoardMouseStateType GetStateType() const { return BMST_None; }

  // Button 0 belongs to the board. Button 1 began or ended somewhere else, or the game itself
  // presses it at (0, 0) to end what the player was about to do.
  virtual void MouseDown(Vec2, int /*button*/) {}
  virtual void MouseMove(Vec2) {}  // each frame on the board, pressed or not
  virtual void MouseLeave(Vec2 to) { MouseMove(to); }
  virtual void MouseUp(Vec2, int /*button*/) {}
  virtual void MouseDoubleClick(Vec2) {}
  virtual void OnDestroy() {}  // another state takes over: put away what this one shows
};
