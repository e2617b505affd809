#pragma once

#include "engine/basics/math.h"
#include "engine/scene/component.h"

// Shows only the middle of the sprite beside it, until it is told to show all.
class TileAreaClip : public Component {
 public:
  void Created() override;
  void ShowAll();

 private:
  void SetMargin(Vec2 margin);

  Vec2 _margin;  // hidden at each side, as shares of the sprite
};
