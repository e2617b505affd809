#pragma once

#include "board/input/board_mouse_state.h"

class MatchBoard;

// The pointer moves chips: two touches or a drag swap neighbours, a double touch sets off a special
// chip.
class BoardMouseMatchingState : public BoardMouseStateBase {
 public:
  explicit BoardMouseMatchingState(MatchBoard& board) : _board(board) {}

  BoardMouseStateType GetStateType() const override { return BMST_Matching; }
  void MouseDown(Vec2 pos, int button) override;
  void MouseMove(Vec2 pos) override;
  void MouseUp(Vec2 pos, int button) override;
  void MouseDoubleClick(Vec2 pos) override;

 private:
  MatchBoard& _board;
  Vec2 _mousepos;         // where the press began
  bool _canDrag = false;  // one press makes one swap at most
};
