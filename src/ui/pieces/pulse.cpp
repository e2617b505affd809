/*
 * Swings an object's scale between 1 and the largest size; each start resets it to 1 first.
 */
#include "ui/pieces/pulse.h"

#include "engine/scene/object.h"

void StartPulse(Object* object, float largest, float seconds, Ease ease) {
  StopPulse(object);
  if (object) ScaleTo(object, {largest, largest}, seconds).Curve(ease).PingPong(-1);
}

void StopPulse(Object* object) {
  if (!object) return;
  CancelTweens(object);
  object->SetScale(1);
}
