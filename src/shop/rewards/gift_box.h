#pragma once

#include "engine/scene/component.h"

// A wrapped box that shakes, throws off its lid and bursts with confetti.
class GiftBox : public Component {
 public:
  static constexpr float kShakeTime = 1;  // then it opens

  void Created() override;
  void Open();
  void SetOpen(bool isOpen);  // without the animation

 private:
  void Burst();

  Ref<Object> _body, _lid, _light;
  Vec2 _lidClosed;
};
