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

  // Puts the pop-up at the position, and tells where it would lie wholly on the canvas.
  Vec2 UiCorrect(Vec2 position);

 protected:
  float uiX = 90, uiY = 90;  // what is kept free between a corrected pop-up and the canvas's edge
};

// The position from which a pop-up of this size doesn't reach over the canvas, whose middle is
// (0, 0). Sideways it keeps room for half its width more.
Vec2 KeepOnCanvas(Vec2 position, Vec2 size, Vec2 pivot, Vec2 canvas, Vec2 margin);
