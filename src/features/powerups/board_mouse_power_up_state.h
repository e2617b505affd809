#pragma once

#include "board/cell.h"
#include "board/input/board_mouse_state.h"

class MatchBoard;

// The pointer aims the power-up that the player holds. The power-up lies a cell above the finger,
// so that the finger doesn't hide it.
//
// Dragged onto the board it is used where it is let go. Chosen by a touch, it shows at the first
// touch of a cell what it would take, and is used at the second; a drag then moves it as well.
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
  Cell* _target = nullptr;                              // where the power-up can be used
  CellList _highlighted;                                // what it would take
  Cell *_pressed = nullptr, *_pressedBefore = nullptr;  // by touches of single cells
};
