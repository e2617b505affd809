#include <algorithm>
#include <cmath>
#include <utility>

#include "board/match_board.h"

// The part of the map that is in play, and the ways of the camera that move it.

namespace {

float ToHundredths(float value) {
  return std::nearbyint(value * 100) / 100;
}

}  // namespace

void MatchBoard::RecalcActiveArea() {
  const BoardRect before =
      std::exchange(ActiveRect, _camera->CellsAround(CenterPos(), ActiveRectExtender));
  // Chips may lie beside the part in play as they match. They do so when they come into play.
  if (ActiveRect != before && RefreshType == RefreshType::RT_None) {
    SetMustRefresh(RefreshType::RT_Normal);
  }
}

CellList MatchBoard::WindowCells() {
  CellList cells;
  for (int y = ActiveRect.FirstRow(); y < static_cast<int>(ActiveRect.bottom); ++y) {
    for (int x = ActiveRect.FirstColumn(); x < static_cast<int>(ActiveRect.right); ++x) {
      if (Cell* cell = GetCell(x, y)) cells.push_back(cell);
    }
  }
  return cells;
}

void MatchBoard::MoveCameraToPos(BoardPos at, float seconds, Vec2 offset, bool obstacle,
                                 std::function<void()> arrived) {
  if (const Cell* cell = GetCell(at)) _data->ActiveArea = cell->AreaIndex;
  const bool isAnimated = seconds > 0;
  const Vec2 target = WorldPosOf(at) + offset;
  _camera->MoveTo({ToHundredths(target.x), ToHundredths(target.y)}, seconds,
                  [this, isAnimated, obstacle, arrived = std::move(arrived)] {
                    CameraMovedToBoard(isAnimated && obstacle);
                    if (arrived) arrived();
                    if (isAnimated) Tutorials.CreateFaderOnLvl4();
                  });
  Exploration.SetCellsVisibleOnMap(obstacle);
  SetBoardValue(BoardValueType::BVT_CameraMoves, isAnimated, seconds, at);
}

void MatchBoard::MoveCameraToArea(int area, float seconds) {
  const FieldAreaData* found = _data->AreaData.Find(area);
  if (!found) return;
  MoveCameraToPos(found->Center, seconds);
  _data->ActiveArea = area;  // its center may lie in a gap that belongs to another one
}

void MatchBoard::MoveCameraToPosWithZoom(BoardPos at, float seconds, Vec2 offset) {
  if (const Cell* cell = GetCell(at)) {
    _data->ActiveArea = cell->AreaIndex >= 0 ? cell->AreaIndex : std::max(_data->PrevArea, 0);
  }
  const Vec2 target = WorldPosOf(at) + offset;
  _camera->JumpTo({ToHundredths(target.x), ToHundredths(target.y)}, seconds, [this](float extent) {
    ActiveRectExtender = extent;
    CameraMovedToBoard(false);
  });
  Exploration.SetCellsVisibleOnMap(false);
  SetBoardValue(BoardValueType::BVT_CameraMoves, seconds > 0, seconds, at);
}

void MatchBoard::CameraMovedToBoard(bool obstacle) {
  RecalcActiveArea();
  Exploration.SetCellsVisibleOnMap(obstacle);
}

// ---- Cells near a place

BoardPos MatchBoard::GetExistantCells(BoardPos at) const {
  return {std::clamp(at.x, 0, std::max(0, _cells.Width() - 1)),
          std::clamp(at.y, 0, std::max(0, _cells.Height() - 1))};
}

Cell* MatchBoard::FindTheNearesValidCell(BoardPos at) {
  const auto isValid = [](const Cell& cell) {
    return cell.Visible && cell.CellType != CellType::CT_Empty &&
           cell.CellType != CellType::CT_Embelishment &&
           !cell.HiddenParts.Has(CellPart::BaseTile) &&
           (cell.CellType != CellType::CT_Obstacle || cell.ShowsPart(CellPart::Geometry));
  };
  Cell* nearest = nullptr;
  for (Cell& cell : _cells) {
    if (!isValid(cell)) continue;
    if (!nearest || cell.BoardPos.DistanceTo(at) < nearest->BoardPos.DistanceTo(at))
      nearest = &cell;
  }
  return nearest;
}

// The first one in squares that grow around the middle of the screen.
Cell* MatchBoard::FindtheClosestWaypoint() {
  constexpr int kFirstRadius = 2, kLastRadius = 31;
  const BoardPos center = CenterPos();
  for (int radius = kFirstRadius; radius <= kLastRadius; ++radius) {
    for (int down = -radius; down <= radius; ++down) {
      for (int side = -radius; side <= radius; ++side) {
        Cell* cell = GetCell(GetExistantCells(center + BoardPos{side, down}));
        if (cell && cell->Visible && cell->CellType != CellType::CT_Empty && cell->IsWayPoint)
          return cell;
      }
    }
  }
  return nullptr;
}
