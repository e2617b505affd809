#pragma once

#include "board/cell.h"
#include "board/input/board_mouse_state.h"

class MatchBoard;

// The pointer aims the power-up that the player holds. It strikes one cell above the finger,
// which would hide its target; on a rune, it strikes the rune.
//
// Dragged onto the board, it is used where it is dropped. If its button was tapped, the first
// tap on a cell shows what it would take, and the second uses it; dragging works too.
class BoardMousePowerUpState : public BoardMouseStateBase {
 public:
  explicit BoardMousePowerUpState(MatchBoard& board) : _board(board) {}
  static void ReturnToMatchingState(MatchBoard& board);

  BoardMouseStateType GetStateType() const override { return BMST_PowerUp; }
  void MouseDown(Vec2 pos, int button) override;
  void MouseMove(Vec2 pos) override;
  void MouseLeave(Vec2) override { ClearHighlightedCells(); }
  void MouseUp(Vec2 pos, int button) override;
  void OnDestroy() override { ClearHighlightedCells(); }

 private:
  Cell* CellAt(Vec2 pointer);
  void HighlightCells(Cell* under);
  void ClearHighlightedCells();
  bool IsTakenByRunningPowerUp(Cell& cell);
  void UsePowerUp(Cell& target);

  MatchBoard& _board;
  Cell* _cellUnderPointer = nullptr;
  Cell* _target = nullptr;         // where the power-up can be used
  CellList _highlighted;           // what it would take
  Cell* _pressed = nullptr;        // the target when the finger went down
  Cell* _pressedBefore = nullptr;  // the target of the previous tap
};
