#pragma once

#include <functional>
#include <memory>
#include <span>

#include "engine/basics/math.h"
#include "engine/files/fields.h"
#include "engine/time/clock.h"

class Object;

enum class Ease {
  Linear,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InSine,
  OutSine,
  InOutSine,
  InExpo,
  OutExpo,
  InOutExpo,
  InBack,
  OutBack,
  InOutBack,
  InElastic,
  OutElastic,
  InOutElastic,
  InBounce,
  OutBounce,
  InOutBounce,
};
std::span<const EnumName> NamesOf(Ease);
float Eased(Ease ease, float share);

class TweenJob;

// A running change of a value over time, and the settings it may be given in the frame that starts
// it:
//
//   MoveTo(panel, {0, 0}, 0.35f).Delay(0.1f).Curve(Ease::OutBack).Then([this] { OnShowed(); });
//
// The last step sets exactly the target, and `Then` is called in the same frame. A tween ends with
// the object that it moves.
class Tween {
 public:
  Tween() = default;
  explicit Tween(std::shared_ptr<TweenJob> job) : _job(std::move(job)) {}

  Tween& Curve(Ease ease);
  Tween& Delay(float seconds);
  Tween& Repeat(int times);    // from the start each time; -1: endless
  Tween& PingPong(int times);  // there and back counts as two; -1: endless
  Tween& Unscaled();           // continues while game time is stopped
  Tween& Then(std::function<void()> call);

  bool IsRunning() const;
  enum class Ending { Drop, Complete };  // Complete jumps to the target and runs `Then`
  void Cancel(Ending ending = Ending::Drop);

 private:
  std::weak_ptr<TweenJob> _job;
};

Tween MoveTo(Object* object, Vec2 position, float seconds);  // in the parent's space
Tween MoveXTo(Object* object, float x, float seconds);
Tween MoveYTo(Object* object, float y, float seconds);
Tween MoveWorldTo(Object* object, Vec2 position, float seconds);
Tween MoveAnchoredTo(Object* object, Vec2 position, float seconds);
Tween MoveAnchoredXTo(Object* object, float x, float seconds);
Tween MoveAnchoredYTo(Object* object, float y, float seconds);
Tween ScaleTo(Object* object, Vec2 scale, float seconds);
Tween RotateTo(Object* object, float degrees, float seconds);  // not always the shorter way round
// Colour and alpha of whatever the object shows: sprite, picture or text. A group also fades
// everything below it.
Color ShownColor(const Object& object);
void SetShownColor(Object& object, Color color);
Tween ColorTo(Object* object, Color color, float seconds);
Tween FadeTo(Object* object, float alpha, float seconds);
Tween FadeGroupTo(Object* object, float alpha, float seconds);
// A plain value; `owner` may be null.
Tween ChangeValue(Object* owner, float from, float to, float seconds,
                  std::function<void(float value)> step);

void CancelTweens(Object* object, Tween::Ending ending = Tween::Ending::Drop);
