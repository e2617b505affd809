#pragma once

#include "engine/basics/math.h"
#include "engine/ui/controls.h"

// Base of the small windows that the board shows beside one of its cells.
class BasePopUpController : public Overlay {
 public:
  void Created() override;

  virtual void Reset() {}
  virtual void Show(Vec2 position);
  virtual void Hide();
  virtual void ReInit() {}  // the language has changed

  // Moves the pop-up to the position, and returns the position at which it fits on the canvas.
  Vec2 UiCorrect(Vec2 position);

 protected:
  float uiX = 90, uiY = 90;  // margins between a corrected pop-up and the canvas's edge
};

// The position at which a pop-up of this size stays on the canvas, whose middle is (0, 0).
// Sideways it keeps room for 1.5 times its width.
Vec2 KeepOnCanvas(Vec2 position, Vec2 size, Vec2 pivot, Vec2 canvas, Vec2 margin);
