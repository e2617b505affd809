#pragma once

#include "engine/basics/math.h"
#include "engine/scene/component.h"

// Shows only the middle of its object's sprite, until `ShowAll` is called.
class TileAreaClip : public Component {
 public:
  void Created() override;
  void ShowAll();

 private:
  void SetMargin(Vec2 margin);

  Vec2 _margin;  // hidden at each side, as fractions of the sprite
};
