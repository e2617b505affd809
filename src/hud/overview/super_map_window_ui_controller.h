#pragma once

#include "hud/overview/map_window.h"

class SuperMapFon;
class UIButton;

// The overview of a level: its goals, and a map to drag and zoom. With a charged jump, a tap on the
// map carries the player there.
class SuperMapWindowUIController : public MapWindow {
 public:
  void Created() override;
  void Show() override;
  void Hide() override;
  void Step(float) override;

  void PointerDown(const PointerEvent&) override;
  void BeginDrag(const PointerEvent&) override { _pressedAt.reset(); }
  void Drag(const PointerEvent& event) override;
  void PointerUp(const PointerEvent& event) override;

  static void MoveToPos(BoardPos pos);  // the jump

 private:
  void ButtonCloseOnClick();
  void Zoom(int steps);
  void CorrectTheTextPos();
  void OnTap(Vec2 screen);
  void TeachOverview();

  Ref<SuperMapFon> _inner;
  Ref<UIButton> _zoomIn, _zoomOut;
  int _zoom = 0;  // steps
  Tween _zooming;
  bool _holdsMap = false;
  std::optional<double> _pressedAt;  // while the press may still be a tap
};
