#include "board/input/board_pointer.h"

#include <utility>

#include "board/match_board.h"

namespace {

constexpr float kFarthest = 30;  // pixels between the taps of a double tap

// Keeps the state alive, as the call may replace it.
template <class F>
void CallState(MatchBoard& board, F&& call) {
  const auto state = board.MouseState;
  if (state && board.PauseType != BoardPauseType::BPT_Input) call(*state);
}

}  // namespace

void BoardPointer::Update(MatchBoard& board, Vec2 at, bool isHeld, PointerOver over,
                          float seconds) {
  // A quick finger may move and lift in the same frame: handle the movement first.
  const bool hasMoved = std::exchange(_at, at) != at;
  if (hasMoved && _wasHeld && !isHeld) Update(board, at, true, over, 0);

  const bool wasHeld = std::exchange(_wasHeld, isHeld);
  _sincePressOfUI += seconds;
  if (!isHeld && board.PauseType == BoardPauseType::BPT_Input) board.MousePressed = false;
  if (!board.MouseState || board.PauseType == BoardPauseType::BPT_Input) return;

  if (over == PointerOver::Board && _lastMouseUpEventTimer >= 0) _lastMouseUpEventTimer += seconds;
  if (isHeld && !wasHeld) return Press(board, at, over);
  if (!isHeld && wasHeld) return Release(board, at, over);
  if (isHeld && !IsPressOfBoard(board)) return;
  Move(board, at, over == PointerOver::Board || (isHeld && over == PointerOver::Panel));
}

void BoardPointer::Press(MatchBoard& board, Vec2 at, PointerOver over) {
  _notPressed.reset();
  _wasOnBoard = over == PointerOver::Board;
  if (!_wasOnBoard) {
    if (!IsSecondPressOfUI(at)) board.SetBoardValue(BoardValueType::BVT_OnUIClicked);
    _notPressed = board.MouseState;
    return;
  }
  board.MousePos = at;
  board.Update(0);  // updates the cell under the pointer
  board.SetBoardValue(BoardValueType::BVT_OnMouseDown);
  CallState(board, [at](BoardMouseStateBase& state) { state.MouseDown(at, 0); });
}

// A double tap on a button counts once.
bool BoardPointer::IsSecondPressOfUI(Vec2 at) {
  constexpr float kLongest = 0.5f;  // seconds
  const float way = (at - std::exchange(_pressOfUI, at)).Length();
  return std::exchange(_sincePressOfUI, 0.0f) <= kLongest && way <= kFarthest;
}

bool BoardPointer::IsPressOfBoard(const MatchBoard& board) const {
  return _notPressed.lock() != board.MouseState;
}

void BoardPointer::Move(MatchBoard& board, Vec2 at, bool isOnBoard) {
  board.MousePos = at;
  const bool wasOnBoard = std::exchange(_wasOnBoard, isOnBoard);
  if (isOnBoard) CallState(board, [at](BoardMouseStateBase& state) { state.MouseMove(at); });
  if (!isOnBoard && wasOnBoard) {
    CallState(board, [at](BoardMouseStateBase& state) { state.MouseLeave(at); });
  }
}

void BoardPointer::Release(MatchBoard& board, Vec2 at, PointerOver over) {
  const bool isOfBoard = IsPressOfBoard(board) && over != PointerOver::Other;
  if (!isOfBoard || over == PointerOver::Panel) {  // neither half of a double tap
    _lastMouseUpEventTimer = -1;
  } else if (IsDoubleTap(at)) {
    _lastMouseUpEventTimer = -1;
    CallState(board, [at](BoardMouseStateBase& state) { state.MouseDoubleClick(at); });
  } else {
    _lastMouseUpEventTimer = 0;
    _lastMouseUpPosition = at;
  }
  const int button = isOfBoard ? 0 : 1;
  CallState(board, [at, button](BoardMouseStateBase& state) { state.MouseUp(at, button); });
}

bool BoardPointer::IsDoubleTap(Vec2 at) const {
  constexpr float kLongest = 1.5f;  // seconds
  return _lastMouseUpEventTimer >= 0 && _lastMouseUpEventTimer <= kLongest &&
         (at - _lastMouseUpPosition).Length() <= kFarthest;
}
