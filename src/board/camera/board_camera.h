#pragma once

#include <functional>

#include "board/board_types.h"

// Where the player looks, which determines the part of the map in play. Screen points are pixels
// from the lower left corner. This base class is for a board without a scene: it moves instantly.
class BoardCamera {
 public:
  using Arrived = std::function<void()>;
  virtual ~BoardCamera() = default;

  virtual Vec2 Position() const { return _position; }  // the world point in the middle
  virtual Vec2 ScreenSize() const { return {1920, 1080}; }
  virtual Vec2 ScreenToWorld(Vec2 screen) const {
    return _position + (screen - ScreenSize() / 2) / 100;
  }
  virtual Vec2 WorldToScreen(Vec2 world) const {
    return (world - _position) * 100 + ScreenSize() / 2;
  }
  // The cells in play around a place; `extent` is more than 1 while the camera is zoomed out.
  virtual BoardRect CellsAround(BoardPos center, float extent) const;
  // Converts to the level's canvas, for things that fly from the board to the panels around it.
  virtual Vec2 WorldToCanvas(Vec2 world) const { return (world - _position) * 100; }

  // Instant if `seconds` is 0. A new move replaces the current one, which never calls `arrived`.
  virtual void MoveTo(Vec2 to, float /*seconds*/, Arrived arrived) {
    _position = to;
    if (arrived) arrived();
  }
  // Zooms out on the way and in again at the end. Calls `moved` whenever the view has changed,
  // with the factor by which more of the map is in play.
  virtual void JumpTo(Vec2 to, float /*seconds*/, std::function<void(float extent)> moved) {
    _position = to;
    moved(1);
  }
  virtual void Stop() {}  // ends all movements without calling `arrived`
  virtual void ZoomIn() {}
  virtual void ComeCloser() {}  // closer than in play, for a great moment
  virtual void ZoomOutToObstacle() {}
  // Moves to a cell and zooms out to look at it, or in if `back`, to play around it.
  virtual void ZoomCamera(BoardPos at, bool /*back*/) { _position = WorldPosOf(at); }
  virtual bool IsZoomedOut() const { return false; }
  virtual bool HasPowerUpZoom() const { return false; }  // a power-up keeps it zoomed out
  virtual void KeepZoomedOut(bool /*on*/) {}             // for as long as the power-up lasts
  virtual bool IsZooming() const { return false; }
  virtual bool IsMoving() const { return false; }  // to a requested place

 private:
  Vec2 _position;
};
