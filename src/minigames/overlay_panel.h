#pragma once

#include <functional>

#include "engine/scene/object.h"

// Grows over a window, and shades everything beneath it. Only its child "Panel" moves.
class OverlayPanel : public Component {
 public:
  enum class State { Hidden, Opening, Shown, Closing };

  void Open(Vec2 from);  // only when hidden
  // Shrinks to where it came from; only when shown.
  void Close(std::function<void()> closed = {});
  void CloseAtOnce();
  State GetState() const { return _state; }

 private:
  void Animate(Vec2 position, float size, std::function<void()> then);

  State _state = State::Hidden;
  Vec2 _from;
};
