#include "levelitems/timers/freeze_animation.h"

#include "engine/drawing/particles.h"
#include "engine/files/named_fields.h"
#include "engine/scene/object.h"
#include "engine/time/tween.h"

void FreezeAnimation::Fields(FieldVisitor& field) {
  FIELDS(Speed, _p0, _p1, _p2, _p3);
}

void FreezeAnimation::PlayAnimation() {
  PlaceAt(0);
  for (ParticleSystem* snow : GetObject().GetAllInChildren<ParticleSystem>()) snow->Play();
  ChangeValue(&GetObject(), 0, 1, Speed, [this](float t) { PlaceAt(t); }).Then([this] {
    for (ParticleSystem* snow : GetObject().GetAllInChildren<ParticleSystem>())
      snow->StopEmitting();
  });
}

// A cubic Bezier curve: the last two points of its construction also give its direction.
void FreezeAnimation::PlaceAt(float t) {
  const auto between = [t](const Ref<Object>& a, const Ref<Object>& b) {
    return Lerp(a->WorldPosition(), b->WorldPosition(), t);
  };
  const Vec2 middle = between(_p1, _p2);
  const Vec2 behind = Lerp(between(_p0, _p1), middle, t),
             ahead = Lerp(middle, between(_p2, _p3), t);
  GetObject().SetWorldPosition(Lerp(behind, ahead, t));
  GetObject().SetRotation(std::atan2(ahead.y - behind.y, ahead.x - behind.x) * 180 / kPi);
}
