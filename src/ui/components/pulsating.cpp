#include "ui/components/pulsating.h"

#include <cmath>

#include "engine/scene/object.h"
#include "engine/time/tween.h"
#include "ui/pieces/pulse.h"

void PulsatingButton::Started() {
  StartPulse(&GetObject());
}

void PulsatingText::Grow() {
  ScaleTo(&GetObject(), {1, 1}, 1).Curve(Ease::InSine).Then([this] {
    ScaleTo(&GetObject(), {0.9f, 0.9f}, 1).Curve(Ease::OutSine).Then([this] { Grow(); });
  });
}

void CircleLoadingAnim::Step(float seconds) {
  GetObject().SetRotation(GetObject().Rotation() + _speed * seconds);
}

void Drift::Step(float seconds) {
  Vec2 place = GetObject().Position() + Vec2{_speed * seconds, 0};
  if (std::abs(place.x) > _reach) place.x = std::copysign(_reach, -_speed);
  GetObject().SetPosition(place);
}
