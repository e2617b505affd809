#include "board/camera/match_camera_zoomer.h"

#include "app/events/event_manager.h"
#include "board/camera/board_camera_mover.h"
#include "board/camera/board_camera_scaler.h"
#include "board/match_board.h"
#include "engine/machine/platform.h"
#include "engine/scene/object.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/canvas.h"

void MatchCameraZoomer::Fields(FieldVisitor& field) {
  field("GameCamera", _camera);
}

void MatchCameraZoomer::Created() {
  _events.On(EventManager::OnZoomCamera, [this](const EventData& data) {
    data.Has("zoomOut") ? ZoomOut(true, false) : ZoomIn(true);
  });
}

// ---- Zooming

float MatchCameraZoomer::NearSize() const {
  return _camera->Get<BoardCameraScaler>()->Size();
}

// Zooms to an extent, not a size, since the window may be resized on the way.
Tween MatchCameraZoomer::ZoomTo(float extent, float seconds, Ease ease,
                                std::function<void()> step) {
  _zoom.Cancel();
  const float start = _camera->Size() / NearSize();
  _zoom = ChangeValue(&GetObject(), start, extent, seconds, [this, step](float now) {
    _camera->SetSize(NearSize() * now);
    if (step) step();
  });
  _zoom.Curve(ease);
  return _zoom;
}

void MatchCameraZoomer::Recalculate(float extent, bool obstacle) {
  if (!_board) return;
  _board->ActiveRectExtender = extent;
  _board->RecalcActiveArea();
  _board->Exploration.SetCellsVisibleOnMap(obstacle);
}

void MatchCameraZoomer::TellThatItMoves() const {
  if (_board) _board->SetBoardValue(BoardValueType::BVT_CameraMoves);
}

void MatchCameraZoomer::ZoomOut(bool force, bool obstacle) {
  ZoomedOut = true;
  if (force) return _camera->SetSize(NearSize() * kFarExtent);
  TellThatItMoves();
  ZoomTo(kFarExtent, 1, Ease::InOutSine).Then([this, obstacle] {
    Recalculate(kFarExtent, obstacle);
  });
}

void MatchCameraZoomer::ZoomIn(bool update) {
  TellThatItMoves();
  ZoomedOut = false;
  Recalculate(1);
  constexpr float kTime = 1;
  ZoomTo(1, kTime, Ease::InOutSine).Then([this] { Recalculate(1); });
  if (!update) return;
  After(kTime, [this] {  // even if another zoom has replaced this one
    if (_board) _board->Tutorials.ShowFirstMove();
    EventManager::OnStopUpdateBoard.Call({{"update", true}});
  });
}

void MatchCameraZoomer::ComeCloser() {
  constexpr float kCloser = 1.25f, kTime = 0.5f;
  ZoomTo(1 / kCloser, kTime, Ease::InOutSine);
}

void MatchCameraZoomer::ZoomCamera(BoardPos at, bool back) {
  constexpr float kMoveTime = 1.2f, kBackTime = 0.8f, kAwayTime = 0.5f, kMoveDelay = 0.3f;
  ZoomedOut = !back;
  TellThatItMoves();
  ZoomTo(back ? 1 : kFarExtent, back ? kBackTime : kAwayTime, Ease::InOutQuad);
  _move.Cancel();
  _look = _move = ::MoveTo(&_camera->GetObject(), WorldPosOf(at), kMoveTime);
  _move.Curve(Ease::InOutQuad).Delay(back ? 0 : kMoveDelay).Then([this, at, back] {
    if (_board) {
      MatchBoardData& data = _board->MatchBoardData();
      data.PrevArea = data.ActiveArea;
      if (const Cell* cell = _board->GetCell(at)) data.ActiveArea = cell->AreaIndex;
    }
    Recalculate(back ? 1 : kFarExtent);
  });
}

// ---- The board's requests

Vec2 MatchCameraZoomer::Position() const {
  return _camera ? _camera->GetObject().WorldPosition() : Vec2{};
}

Vec2 MatchCameraZoomer::ScreenSize() const {
  return {static_cast<float>(TheDevice().screenWidth),
          static_cast<float>(TheDevice().screenHeight)};
}

Vec2 MatchCameraZoomer::WorldToCanvas(Vec2 world) const {
  const Object* object = Scenes().Find("/UICanvas");
  const Canvas* canvas = object ? object->Get<Canvas>() : nullptr;
  return canvas ? canvas->ScreenToCanvas(WorldToScreen(world)) : BoardCamera::WorldToCanvas(world);
}

void MatchCameraZoomer::MoveTo(Vec2 to, float seconds, Arrived arrived) {
  _move.Cancel();
  if (seconds <= 0) {
    _camera->GetObject().SetPosition(to);
    if (arrived) arrived();
    return;
  }
  _move = ::MoveTo(&_camera->GetObject(), to, seconds);
  _move.Curve(Ease::InOutSine);
  if (arrived) _move.Then(std::move(arrived));
}

void MatchCameraZoomer::JumpTo(Vec2 to, float seconds, std::function<void(float extent)> moved) {
  MoveTo(to, seconds, [this, moved] { moved(_board ? _board->ActiveRectExtender : 1); });
  if (seconds <= 0) return;
  ZoomTo(kFarExtent, 1, Ease::InOutSine).Then([this, moved] {
    moved(kFarExtent);
    if (PowerUpZoom) return;
    // Land that the camera flies over while zooming in is discovered.
    ZoomTo(1, 1, Ease::InOutSine, [moved] { moved(kFarExtent); }).Then([moved] { moved(1); });
  });
}

void MatchCameraZoomer::Stop() {
  _move.Cancel();
  _zoom.Cancel();
  if (auto* drift = _camera ? _camera->Get<BoardCameraMover>() : nullptr) drift->StopMoving();
}
