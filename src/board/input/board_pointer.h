#pragma once

#include <memory>

#include "engine/basics/math.h"

class BoardMouseStateBase;
class MatchBoard;

enum class PointerOver {
  Board,
  Panel,  // the board goes on behind it
  Other,  // a window, the power-up bar, cells that a lesson darkens, or off the screen
};

// Passes the finger or the mouse on to the board's input state. Presses on the user interface
// don't count, unless they pull a power-up out of the bar. A drag over the board continues
// behind the panels.
class BoardPointer {
 public:
  void Update(MatchBoard& board, Vec2 at, bool isHeld, PointerOver over, float seconds);

 private:
  void Press(MatchBoard& board, Vec2 at, PointerOver over);
  void Move(MatchBoard& board, Vec2 at, bool isOnBoard);
  void Release(MatchBoard& board, Vec2 at, PointerOver over);
  bool IsDoubleTap(Vec2 at) const;
  bool IsSecondPressOfUI(Vec2 at);
  bool IsPressOfBoard(const MatchBoard& board) const;

  Vec2 _at;
  bool _wasHeld = false, _wasOnBoard = false;
  std::weak_ptr<BoardMouseStateBase> _notPressed;  // the state in which the interface was pressed
  Vec2 _pressOfUI;
  float _sincePressOfUI = 1;  // seconds
  Vec2 _lastMouseUpPosition;
  float _lastMouseUpEventTimer = 0;  // seconds since then; negative: the next tap is a first one
};
