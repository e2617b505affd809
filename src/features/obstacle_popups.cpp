#include "features/obstacle_popups.h"

#include <algorithm>
#include <array>
#include <utility>

#include "app/events/event_manager.h"
#include "features/blocks.h"
#include "features/obstacle_setup.h"

ObstacleUnlockingData* FindObstacleAt(MatchBoard& board, BoardPos at) {
  for (auto& [id, obstacle] : board.MatchBoardData().ObstaclesData) {
    if (Contains(obstacle.Cells, at)) return &obstacle;
  }
  return nullptr;
}

void ObstaclePopups::Update(float seconds) {
  constexpr float kDwell = 0.02f;
  _timeWithoutMoveButton = std::max(0.0f, _timeWithoutMoveButton - seconds);
  const bool canOpen = _pressedId >= 0 && !_isBlocked && !_isPopupVisible;
  if (!canOpen || _board->BoardState != GameBoardState::GBS_Normal) return;
  _pressTime += seconds;
  if (_pressTime < kDwell) return;
  const auto* obstacle = _board->MatchBoardData().ObstaclesData.Find(_pressedId);
  const bool isClosed = obstacle && !obstacle->Unlocked && !obstacle->Unlocking;
  isClosed ? Show(*obstacle) : Close();
}

void ObstaclePopups::Press(BoardPos at) {
  const Cell* cell = _board->GetCell(at);
  const bool isObstacle = cell && _board->IsCellInActiveRect(*cell) && !_isBlocked &&
                          cell->CellType == CellType::CT_Obstacle &&
                          cell->ShowsPart(CellPart::Geometry) && !cell->IsChip() &&
                          !cell->TileAttributes.Has(CellAttribute::CA_OB_Accessible);
  if (!isObstacle) return Close();
  const ObstacleUnlockingData* obstacle = FindObstacleAt(*_board, at);
  if (!obstacle) return;
  if (_isPopupVisible || _isMoveButtonVisible) {
    if (obstacle->Id == _shownId) return;
    Close();
  }
  if (obstacle->Unlocked) return PressOpened(*cell, *obstacle);
  _pressedId = obstacle->Id;
  _pressTime = 0;
}

// Shows a button that takes the player across.
void ObstaclePopups::PressOpened(const Cell& cell, const ObstacleUnlockingData& obstacle) {
  const BoardCamera& camera = _board->Camera();
  const bool isWay = cell.TileAttributes.Has(CellAttribute::CA_OB_OpenOnRepair);
  if (camera.IsZoomedOut() || (isWay && obstacle.Type != "lians")) return Close();
  if (camera.IsZooming() || _timeWithoutMoveButton > 0 || obstacle.Type == "portal") return;
  const Vec2 at = (obstacle.GetBestVisibleOBCell() - camera.Position()) * 100;
  _isMoveButtonVisible = true;
  EventManager::OnShowObstacleMoveButtonEvent.Call(
      {{"x", at.x}, {"y", at.y}, {"obstacleId", obstacle.Id}});
}

void ObstaclePopups::Show(const ObstacleUnlockingData& obstacle) {
  if (obstacle.Type == "portal") return;
  const Cell* over = _board->CellOnMouse;
  const Vec2 at =
      _board->Camera().WorldToCanvas(WorldPosOf(over ? over->BoardPos : obstacle.Center));
  EventData data{
      {"x", at.x}, {"y", at.y}, {"obstacleId", obstacle.Id}, {"required", obstacle.Required}};
  if (obstacle.Price.amount > 0) {
    constexpr std::array<std::string_view, 3> kKeys = {"goldCount", "woodCount", "stoneCount"};
    data.Set(kKeys[static_cast<std::size_t>(obstacle.Price.resource)], obstacle.Price.amount);
  }
  data.Set("type", obstacle.Type);
  _isPopupVisible = true;
  _shownId = obstacle.Id;
  _pressedId = -1;
  EventManager::OnShowObstaclePopupEvent.Call(data);
}

void ObstaclePopups::Close() {
  EventManager::OnHideObstaclePopupEvent.Call();
  _isPopupVisible = false;
  _shownId = _pressedId = -1;
  if (std::exchange(_isMoveButtonVisible, false))
    EventManager::OnHideObstacleMoveButtonEvent.Call();
}
