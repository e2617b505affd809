#pragma once

#include "engine/basics/math.h"

class MatchBoard;

// Turns what the finger or the mouse does into the calls of the board's input state. A pointer that
// is over the user interface, or a window, has nothing to do with the board.
class BoardPointer {
 public:
  void Update(MatchBoard& board, Vec2 at, bool isHeld, bool isBlocked, float seconds);

 private:
  void Press(MatchBoard& board, Vec2 at);
  static void Move(MatchBoard& board, Vec2 at);
  void Release(MatchBoard& board, Vec2 at, int button);
  bool IsDoubleTap(Vec2 at) const;

  Vec2 _at;
  bool _wasHeld = false, _wasBlocked = false;
  Vec2 _lastMouseUpPosition;
  float _lastMouseUpEventTimer = 0;  // seconds since then; negative: the next one begins a new pair
};
