#include "ui/components/pulsating.h"

#include "engine/object.h"
#include "engine/tween.h"

void PulsatingButton::Started() {
  GetObject().SetScale(1);
  ScaleTo(&GetObject(), {1.3f, 1.3f}, 1).Curve(Ease::InOutElastic).PingPong(-1);
}

void PulsatingText::Grow() {
  ScaleTo(&GetObject(), {1, 1}, 1).Curve(Ease::InSine).Then([this] {
    ScaleTo(&GetObject(), {0.9f, 0.9f}, 1).Curve(Ease::OutSine).Then([this] { Grow(); });
  });
}

void CircleLoadingAnim::Step(float seconds) {
  GetObject().SetRotation(GetObject().Rotation() + _speed * seconds);
}
