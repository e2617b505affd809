#pragma once

#include <vector>

#include "engine/drawing/particles.h"
#include "engine/scene/component.h"

// A flash between two points, with side bolts. It flickers for a moment and fades.
class BranchLightning : public Component {
 public:
  void Strike(Vec2 from, Vec2 to, int branches, float width);  // world points
  void LateStep(float seconds) override;

 private:
  struct Bolt {
    Ref<LineRenderer> line;
    Vec2 from, to;
    float width;
  };
  void Add(std::size_t index, Vec2 from, Vec2 to, float width);
  void Draw();

  std::vector<Bolt> _bolts;  // the main one first; unused ones have no width
  float _time = 0, _nextShape = 0;
};

// The points of a bolt, which strays from the straight line, less and less in each half.
std::vector<Vec2> JaggedLine(Vec2 from, Vec2 to);
