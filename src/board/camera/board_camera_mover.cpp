#include "board/camera/board_camera_mover.h"

#include <algorithm>
#include <cmath>

#include "app/events/event_manager.h"
#include "board/match_board.h"
#include "engine/drawing/camera.h"
#include "engine/scene/object.h"

namespace {

constexpr float kFixedStep = 0.02f;

float Stretched(int cells) {
  return std::copysign(std::floor(1.25f * static_cast<float>(std::abs(cells))),
                       static_cast<float>(cells));
}

float SpeedFor(int cells) {
  constexpr float kCellsPerSpeed = 5, m_speedScale = 1.18f, kFastest = 5;
  return std::clamp(Stretched(cells) / kCellsPerSpeed * m_speedScale, -kFastest, kFastest);
}

// The bounds of all open land, with room for the rim
Rect OpenLand(MatchBoard& board) {
  constexpr float kReach = MatchConsts::CELL_SIZE / 100.0f;  // from the middle of a cell
  Vec2 from{INFINITY, INFINITY}, to{-INFINITY, -INFINITY};
  for (const Cell& cell : board.Cells()) {
    if (!cell.ShowsPart(CellPart::BaseTile)) continue;
    const Vec2 middle = WorldPosOf(cell.BoardPos);
    from = {std::min(from.x, middle.x - kReach), std::min(from.y, middle.y - kReach)};
    to = {std::max(to.x, middle.x + kReach), std::max(to.y, middle.y + kReach)};
  }
  return {from.x, from.y, to.x - from.x, to.y - from.y};
}

}  // namespace

// The camera comes to rest one column to the left of the match.
void CameraDrift::Push(BoardPos camera, BoardPos match, float speed) {
  constexpr float kRowWeight = 1.77f;  // the screen shows fewer rows than columns
  const int dx = match.x - camera.x - 1;
  const int dy = static_cast<int>(static_cast<float>(camera.y - match.y) * kRowWeight);
  const Vec2 velocity = Vec2{SpeedFor(dx), SpeedFor(dy)} * speed;
  const float fastest = std::max(std::abs(velocity.x), std::abs(velocity.y));
  const bool isFast = fastest > 0.5f;
  _step = isFast ? std::clamp(0.95f + fastest * 0.01f, 0.95f, 0.98f) : 0.975f;
  impulse += velocity / (isFast ? 25 + 2 * fastest : 30);
}

void BoardCameraMover::Created() {
  _events.On(EventManager::OnBoardCameraMove, [this](const EventData& data) {
    Follow(*data.Get<MatchBoard*>("board"), data.Get<BoardPos>("boardPos"));
  });
}

void BoardCameraMover::Follow(MatchBoard& board, BoardPos match) {
  if (!board.IsViewFree()) return;
  _board = &board;
  board.RecalcActiveArea();  // the previous drift may still be running
  board.Exploration.SetCellsVisibleOnMap(false);
  _drift.Push(board.CenterPos(), match, board.MatchBoardData().BoardMoveAdditionalSpeed);
  // The view stays in place if all open land is visible.
  const Rect land = OpenLand(board), view = Get<Camera>()->View();
  if (view.x < land.x && land.Right() < view.Right()) _drift.impulse.x = 0;
  if (view.y < land.y && land.Top() < view.Top()) _drift.impulse.y = 0;
}

void BoardCameraMover::Step(float seconds) {
  if (!_board) return;
  if (!_board->IsViewFree()) return StopMoving();
  if (_board->Camera().IsZooming() || _board->MatchBoardData().IsChestWorks) return;
  GetObject().SetPosition(GetObject().Position() + _drift.impulse * (seconds / kFixedStep));
  if (!_drift.HasEnded()) return;
  MatchBoard& board = *_board;
  StopMoving();
  board.RecalcActiveArea();
  board.Exploration.SetCellsVisibleOnMap(false);
}

void BoardCameraMover::StopMoving() {
  _board = nullptr;
  _drift = {};
}
