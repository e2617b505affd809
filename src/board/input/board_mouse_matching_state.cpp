#include "board/input/board_mouse_matching_state.h"

#include <algorithm>
#include <cmath>

#include "board/match_board.h"

namespace {

// The neighbour that a drag points to; rows grow downward.
BoardPos DirectionOf(Vec2 drag) {
  if (std::abs(drag.x) > std::abs(drag.y)) return {drag.x > 0 ? 1 : -1, 0};
  return {0, drag.y > 0 ? -1 : 1};
}

// In a small window, a swipe's usual length would reach beyond the neighbour.
float SwipeLength(const BoardCamera& camera) {
  constexpr float kMostOfChip = 0.75f, kChip = MatchConsts::CELL_SIZE / 100.0f;
  const float chip = camera.WorldToScreen({kChip, 0}).x - camera.WorldToScreen({}).x;
  return std::min<float>(MatchConsts::SwapDist, chip * kMostOfChip);
}

}  // namespace

void BoardMouseMatchingState::MouseDown(Vec2 pos, int) {
  _board.MousePressed = true;
  Cell* cell = _board.GetCellOnPoint(pos);
  if (cell) {
    _board.SetBoardValue(BoardValueType::BVT_OnMouseDownOnCell, 0, 0, cell->BoardPos);
    _mousepos = pos;
    _canDrag = true;
    Cell* selected = _board.GetSelectCell();
    if (selected && _board.SwapCell(cell, selected)) return;
  }
  _board.SetSelectCell(cell);
}

void BoardMouseMatchingState::MouseMove(Vec2 pos) {
  Cell* selected = _board.GetSelectCell();
  if (!selected || !_canDrag || !_board.MousePressed) return;
  const Vec2 drag = pos - _mousepos;
  if (drag.Length() <= SwipeLength(_board.Camera())) return;
  _canDrag = false;
  _board.SwapCell(_board.GetCell(selected->BoardPos + DirectionOf(drag)), selected);
}

void BoardMouseMatchingState::MouseUp(Vec2, int) {
  _board.MousePressed = false;
  _canDrag = false;
}

void BoardMouseMatchingState::MouseDoubleClick(Vec2 pos) {
  Cell* cell = _board.GetCellOnPoint(pos);
  // A busy one is about to go off anyway, or is moving to another cell.
  const bool isReady = cell && cell->IsGlowingChip() && !cell->Locked;
  if (!isReady || !_board.HasMoves()) return;
  _board.UseMove();
  _board.BlowSpecialChip(*cell);
}
