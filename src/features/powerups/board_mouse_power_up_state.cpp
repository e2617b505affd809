#include "features/powerups/board_mouse_power_up_state.h"

#include "app/events/event_manager.h"
#include "board/input/board_mouse_matching_state.h"
#include "board/match_board.h"
#include "features/powerups/power_ups_base.h"

void BoardMousePowerUpState::ReturnToMatchingState(MatchBoard& board) {
  PowerUpsBase::DetachPowerUpCursor(board.ActivePowerUp);
  board.ActivePowerUp = PowerUpType::None;
  if (const auto state = board.MouseState) state->OnDestroy();
  board.MouseState = std::make_shared<BoardMouseMatchingState>(board);
}

// ---- What the power-up would take

// A finger on a rune means the rune, not the cell above it.
Cell* BoardMousePowerUpState::CellAt(Vec2 pointer) {
  Cell* under = _board.GetCellOnPoint(pointer);
  const bool isRune = under && under->CellType == CellType::CT_Rune;
  if (isRune && PowerUpsBase::CanAimAt(_board.ActivePowerUp, _board, under)) return under;
  return _board.GetCellOnPoint(pointer + Vec2{0, MatchConsts::CELL_SIZE});
}

void BoardMousePowerUpState::HighlightCells(Cell* under) {
  if (under == _cellUnderPointer) return;
  ClearHighlightedCells();
  _cellUnderPointer = under;
  if (!PowerUpsBase::CanAimAt(_board.ActivePowerUp, _board, under)) return;
  _target = under;
  _highlighted = PowerUpsBase::CellsTakenAt(_board.ActivePowerUp, _board, under->BoardPos);
  for (Cell* cell : _highlighted) {
    cell->Highlighted = true;
    _board.View().HighlightChanged(*cell);
  }
  _board.View().ShowTargets(_highlighted);
}

void BoardMousePowerUpState::ClearHighlightedCells() {
  for (Cell* cell : _highlighted) {
    cell->Highlighted = false;
    _board.View().HighlightChanged(*cell);
  }
  if (!_highlighted.empty()) _board.View().ShowTargets({});
  _highlighted.clear();
  _target = _cellUnderPointer = nullptr;
}

// ---- The pointer

void BoardMousePowerUpState::MouseDown(Vec2 pos, int) {
  if (_board.ActivePowerUp == PowerUpType::None || _board.IsPowerupDragging) return;
  _pressed = CellAt(pos);
  if (!_pressed) return;
  const Vec2 at = _board.Camera().WorldToCanvas(WorldPosOf(_pressed->BoardPos));
  EventManager::OnUpdateVazur3Cursor.Call({{"stucked", true}, {"posX", at.x}, {"posY", at.y}});
}

void BoardMousePowerUpState::MouseMove(Vec2 pos) {
  Cell* under = CellAt(pos);
  HighlightCells(under);
  if (!_pressed || !under || under == _pressed || _board.IsPowerupDragging) return;
  _board.IsPowerupDragging = true;
  EventManager::OnUpdateVazur3Cursor.Call({{"stucked", false}});
}

void BoardMousePowerUpState::MouseUp(Vec2 pos, int button) {
  if (button == 0) HighlightCells(CellAt(pos));  // a short touch sends no move
  const bool isAiming = _pressed || _board.IsPowerupDragging;
  if (button != 0 && !isAiming) return;  // the second tap of a double tap on its button
  if (button != 0 || !_target) return _board.SetBoardValue(BoardValueType::BVT_ReturnPowerUp);
  Cell& target = *_target;
  if (_board.IsPowerupDragging) {
    if (!IsTakenByRunningPowerUp(target)) UsePowerUp(target);
  } else if (_pressedBefore == &target) {
    UsePowerUp(target);
  } else {
    _pressedBefore = &target;
  }
}

bool BoardMousePowerUpState::IsTakenByRunningPowerUp(Cell& cell) {
  bool isTaken = false;
  for (const auto& step : QActionWorker::ActionList(_board.PowerUpWorker.RunningActions())) {
    const auto powerUp = std::dynamic_pointer_cast<PowerUpsBase>(step);
    if (powerUp) isTaken |= powerUp->OnMouseDown(cell);
  }
  return isTaken;
}

void BoardMousePowerUpState::UsePowerUp(Cell& target) {
  const PowerUpType type = _board.ActivePowerUp;
  // If the chip is gone by now, the player keeps the power-up in hand.
  if (!PowerUpsBase::CanAimAt(type, _board, &target)) return;
  const auto powerUp = PowerUpsBase::Create(type, target.BoardPos, _board);
  if (!powerUp) return;
  _board.MatchBoardData().ActiveArea = target.AreaIndex;
  _board.RecalcActiveArea();
  ClearHighlightedCells();
  PowerUpsBase::Spend(type, _board);
  EventManager::OnPowerUpUsedEvent.Call({{"type", type}});
  _board.PowerUpWorker.AddParalelAction(powerUp);
  ReturnToMatchingState(_board);
}
