#pragma once

#include "app/events/event.h"
#include "board/camera/board_camera.h"
#include "engine/drawing/camera.h"
#include "engine/time/tween.h"

class MatchBoard;

// The board's camera in the scene, which moves and zooms on request.
class MatchCameraZoomer : public Component, public BoardCamera {
 public:
  static constexpr float kFarExtent = 1.2f;  // how much more is in view when it is zoomed out

  void Created() override;
  void Fields(FieldVisitor& field) override;
  void SetBoard(MatchBoard* board) { _board = board; }  // null: there is none

  void ZoomOut(bool force, bool obstacle);  // `force`: at once
  void ZoomIn(bool update);                 // `update`: play begins afterwards
  void ZoomCamera(BoardPos at, bool back) override;

  bool ZoomedOut = false;
  bool PowerUpZoom = false;  // a power-up keeps it zoomed out

  Vec2 Position() const override;
  Vec2 ScreenSize() const override;
  Vec2 ScreenToWorld(Vec2 screen) const override { return _camera->ScreenToWorld(screen); }
  Vec2 WorldToScreen(Vec2 world) const override { return _camera->WorldToScreen(world); }
  Vec2 WorldToCanvas(Vec2 world) const override;
  void MoveTo(Vec2 to, float seconds, Arrived arrived) override;
  void JumpTo(Vec2 to, float seconds, std::function<void(float extent)> moved) override;
  void Stop() override;
  void ZoomIn() override { ZoomIn(false); }
  void ComeCloser() override;
  void ZoomOutToObstacle() override { ZoomOut(false, true); }
  bool IsZoomedOut() const override { return ZoomedOut; }
  bool HasPowerUpZoom() const override { return PowerUpZoom; }
  void KeepZoomedOut(bool on) override {
    PowerUpZoom = on;
    on ? ZoomOut(false, false) : ZoomIn(false);
  }
  bool IsZooming() const override { return _zoom.IsRunning() || _look.IsRunning(); }
  bool IsMoving() const override { return _move.IsRunning(); }

 private:
  float NearSize() const;
  Tween ZoomTo(float extent, float seconds, Ease ease, std::function<void()> step = {});
  void Recalculate(float extent, bool obstacle = false);
  void TellThatItMoves() const;

  Ref<Camera> _camera;
  MatchBoard* _board = nullptr;
  Tween _move, _zoom;
  Tween _look;  // the last move that `ZoomCamera` made
  EventListener _events;
};
