#include <algorithm>
#include <cmath>
#include <utility>

#include "board/camera/board_camera_scaler.h"
#include "board/camera/panels.h"
#include "board/match_board.h"

// The part of the map that is in play, and the camera movements that change it.

namespace {

constexpr int kRowsToPlay = 5;

float ToHundredths(float value) {
  return std::nearbyint(value * 100) / 100;
}

bool HasChips(const Cell& cell) {
  return cell.Visible && cell.Enabled;
}

// What the player would see of the board from another camera position
class ViewFrom {
 public:
  ViewFrom(const BoardCamera& camera, BoardPos center)
      : _screen(camera.ScreenSize()),
        _pixels(_screen.y / (2 * BoardCameraScaler::SizeFor(_screen.x, _screen.y))),
        _center(center),
        _rect(camera.CellsAround(center, 1)) {}

  bool Shows(BoardPos at) const {
    const Vec2 away = WorldPosOf(at) - WorldPosOf(_center);
    return IsClearOfPanels(_screen / 2 + away * _pixels, _screen);
  }

  int RowsOfChips(CellGrid& cells) const {
    int rows = 0;
    for (int y = _rect.FirstRow(); y <= static_cast<int>(_rect.bottom); ++y) {
      bool isInSight = false;
      for (int x = _rect.FirstColumn(); x <= static_cast<int>(_rect.right) && !isInSight; ++x) {
        const Cell* cell = cells.Get(x, y);
        isInSight = cell && HasChips(*cell) && Shows(cell->BoardPos);
      }
      rows += isInSight;
    }
    return rows;
  }

 private:
  Vec2 _screen;
  float _pixels;  // per world unit
  BoardPos _center;
  BoardRect _rect;
};

bool IsNearer(const Cell& cell, const Cell* than, BoardPos to) {
  return !than || cell.BoardPos.DistanceTo(to) < than->BoardPos.DistanceTo(to);
}

// The nearest chip from which the place is visible and there is enough land to play. An obstacle
// may be at the edge of the land, and a player who is taken there must find a move.
Cell* FindPlaceToPlay(CellGrid& cells, const BoardCamera& camera, BoardPos place) {
  Cell* best = nullptr;
  int mostRows = 0;
  for (Cell& cell : cells) {
    const ViewFrom view(camera, cell.BoardPos);
    if (!HasChips(cell) || !view.Shows(place)) continue;
    const bool isNearer = IsNearer(cell, best, place);
    if (mostRows == kRowsToPlay && !isNearer) continue;
    const int rows = std::min(view.RowsOfChips(cells), kRowsToPlay);
    if (rows < mostRows || (rows == mostRows && !isNearer)) continue;
    best = &cell;
    mostRows = rows;
  }
  return best;
}

}  // namespace

void MatchBoard::RecalcActiveArea() {
  const BoardRect before =
      std::exchange(ActiveRect, _camera->CellsAround(CenterPos(), ActiveRectExtender));
  // Chips outside the active area may already line up. They match once they are inside.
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
  const Vec2 target = WorldPosOf(at) + offset;
  _camera->MoveTo({ToHundredths(target.x), ToHundredths(target.y)}, seconds,
                  [this, hidesLand = seconds > 0 && obstacle, arrived = std::move(arrived)] {
                    CameraMovedToBoard(hidesLand);
                    if (arrived) arrived();
                  });
  Exploration.SetCellsVisibleOnMap(obstacle);
  SetBoardValue(BoardValueType::BVT_CameraMoves, seconds > 0, seconds, at);
}

void MatchBoard::MoveCameraToArea(int area, float seconds) {
  const FieldAreaData* found = _data->AreaData.Find(area);
  if (!found) return;
  MoveCameraToPos(found->Center, seconds);
  _data->ActiveArea = area;  // its center may be in a gap that belongs to another area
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
  if (Cell* found = FindPlaceToPlay(_cells, *_camera, at)) return found;
  const Cell* nearest = nullptr;
  for (const Cell& cell : _cells) {
    if (HasChips(cell) && IsNearer(cell, nearest, at)) nearest = &cell;
  }
  return nearest ? FindPlaceToPlay(_cells, *_camera, nearest->BoardPos) : nullptr;
}

// The first way point in growing squares around the middle of the screen.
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
