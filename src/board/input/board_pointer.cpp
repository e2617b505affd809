#include "board/input/board_pointer.h"

#include <utility>

#include "board/match_board.h"

namespace {

// The state may put another one in its place while it is called.
template <class F>
void CallState(MatchBoard& board, F&& call) {
  const auto state = board.MouseState;
  if (state && board.PauseType != BoardPauseType::BPT_Input) call(*state);
}

}  // namespace

void BoardPointer::Update(MatchBoard& board, Vec2 at, bool isHeld, bool isBlocked, float seconds) {
  // A quick finger is lifted in the frame that brings its way: it has gone there first.
  const bool hasMoved = std::exchange(_at, at) != at;
  if (hasMoved && _wasHeld && !isHeld) Update(board, at, true, isBlocked, 0);

  const bool wasHeld = std::exchange(_wasHeld, isHeld);
  const bool wasBlocked = std::exchange(_wasBlocked, isBlocked);
  if (!isHeld && board.PauseType == BoardPauseType::BPT_Input) board.MousePressed = false;
  if (!board.MouseState || board.PauseType == BoardPauseType::BPT_Input) return;

  if (!isBlocked && _lastMouseUpEventTimer >= 0) _lastMouseUpEventTimer += seconds;
  if (!isHeld && wasHeld) return Release(board, at, isBlocked || wasBlocked ? 1 : 0);
  if (isBlocked) {
    if (isHeld && !wasHeld) board.SetBoardValue(BoardValueType::BVT_OnUIClicked);
    // The way onto the interface began on the board.
    if (isHeld && wasHeld && !wasBlocked) {
      CallState(board, [at](BoardMouseStateBase& state) { state.MouseMove(at); });
    }
    return;
  }
  if (isHeld && !wasHeld) return Press(board, at);
  Move(board, at);
}

void BoardPointer::Press(MatchBoard& board, Vec2 at) {
  board.MousePos = at;
  board.Update(0);  // what lies under the pointer follows at once
  board.SetBoardValue(BoardValueType::BVT_OnMouseDown);
  CallState(board, [at](BoardMouseStateBase& state) { state.MouseDown(at, 0); });
}

void BoardPointer::Move(MatchBoard& board, Vec2 at) {
  board.MousePos = at;
  CallState(board, [at](BoardMouseStateBase& state) { state.MouseMove(at); });
}

void BoardPointer::Release(MatchBoard& board, Vec2 at, int button) {
  if (button != 0) {  // over the interface: neither half of a double tap
    _lastMouseUpEventTimer = -1;
  } else if (IsDoubleTap(at)) {
    _lastMouseUpEventTimer = -1;
    CallState(board, [at](BoardMouseStateBase& state) { state.MouseDoubleClick(at); });
  } else {
    _lastMouseUpEventTimer = 0;
    _lastMouseUpPosition = at;
  }
  CallState(board, [at, button](BoardMouseStateBase& state) { state.MouseUp(at, button); });
}

bool BoardPointer::IsDoubleTap(Vec2 at) const {
  constexpr float kLongest = 1.5f, kFarthest = 30;  // seconds, pixels
  return _lastMouseUpEventTimer >= 0 && _lastMouseUpEventTimer <= kLongest &&
         (at - _lastMouseUpPosition).Length() <= kFarthest;
}
