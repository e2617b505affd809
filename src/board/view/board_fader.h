#pragma once

#include "board/cell.h"
#include "engine/drawing/drawable.h"

// Darkens the board all around some cells, so that the player looks at these.
class BoardFader : public Drawable {
 public:
  void Show(const CellList& lit);
  void Hide();  // it destroys itself
  void Draw(Painter& painter) override;
  Rect Bounds() const override { return {}; }

 private:
  std::vector<BoardPos> _lit;
};
