#pragma once

#include <functional>

#include "board/board_types.h"

// Where the player looks, which decides the part of the map that is in play. Screen points are
// pixels from the lower left corner. This one is for a board without a scene: it arrives at once.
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
  // A point of the level's canvas, for what flies from the board to the panels around it.
  virtual Vec2 WorldToCanvas(Vec2 world) const { return (world - _position) * 100; }

  // In no time when `seconds` is 0. A new move replaces the one that runs, which never arrives.
  virtual void MoveTo(Vec2 to, float /*seconds*/, Arrived arrived) {
    _position = to;
    if (arrived) arrived();
  }
  // Zooms out on the way and in again at the end. `moved` is called whenever the picture has
  // changed its size or place, with the factor by which more of the map is in play.
  virtual void JumpTo(Vec2 to, float /*seconds*/, std::function<void(float extent)> moved) {
    _position = to;
    moved(1);
  }
  virtual void Stop() {}  // what moves stands still and never arrives
  virtual void ZoomIn() {}
  virtual void ComeCloser() {}  // than anybody plays, for a great moment
  virtual void ZoomOutToObstacle() {}
  // To look at a cell from afar, or `back` to play around it.
  virtual void ZoomCamera(BoardPos at, bool /*back*/) { _position = WorldPosOf(at); }
  virtual bool IsZoomedOut() const { return false; }
  virtual bool HasPowerUpZoom() const { return false; }  // a power-up keeps it zoomed out
  virtual void KeepZoomedOut(bool /*on*/) {}             // for as long as the power-up lasts
  virtual bool IsZooming() const { return false; }
  virtual bool IsMoving() const { return false; }  // to where somebody has sent it

 private:
  Vec2 _position;
};
