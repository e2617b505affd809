#include "engine/time/tween.h"

#include <array>
#include <cmath>

#include "engine/drawing/drawable.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/canvas.h"

// ---- Curves

namespace {

float InBounce(float t);

float OutBounce(float t) {
  constexpr float kHeight = 7.5625f, kWidth = 2.75f;
  if (t < 1 / kWidth) return kHeight * t * t;
  if (t < 2 / kWidth) return t -= 1.5f / kWidth, kHeight * t * t + 0.75f;
  if (t < 2.5f / kWidth) return t -= 2.25f / kWidth, kHeight * t * t + 0.9375f;
  return t -= 2.625f / kWidth, kHeight * t * t + 0.984375f;
}

float InBounce(float t) {
  return 1 - OutBounce(1 - t);
}

// Each family is given by its "in" curve; "out" is the same one reversed.
using Curve = float (*)(float);
constexpr std::array<Curve, 7> kCurves = {
    [](float t) { return t * t; },
    [](float t) { return t * t * t; },
    [](float t) { return 1 - std::cos(t * kPi / 2); },
    [](float t) { return t <= 0 ? 0.0f : std::exp2(10 * (t - 1)); },
    [](float t) { return t * t * (2.70158f * t - 1.70158f); },
    [](float t) {
      if (t <= 0 || t >= 1) return t;
      return -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * kPi / 0.3f);
    },
    InBounce,
};

constexpr EnumName kEaseNames[] = {
    {"Linear", 0},     {"InQuad", 1},       {"OutQuad", 2},       {"InOutQuad", 3},
    {"InCubic", 4},    {"OutCubic", 5},     {"InOutCubic", 6},    {"InSine", 7},
    {"OutSine", 8},    {"InOutSine", 9},    {"InExpo", 10},       {"OutExpo", 11},
    {"InOutExpo", 12}, {"InBack", 13},      {"OutBack", 14},      {"InOutBack", 15},
    {"InElastic", 16}, {"OutElastic", 17},  {"InOutElastic", 18}, {"InBounce", 19},
    {"OutBounce", 20}, {"InOutBounce", 21},
};

}  // namespace

std::span<const EnumName> NamesOf(Ease) {
  return kEaseNames;
}

float Eased(Ease ease, float t) {
  if (ease == Ease::Linear) return t;
  const int place = static_cast<int>(ease) - 1;
  const Curve in = kCurves[static_cast<std::size_t>(place / 3)];
  switch (place % 3) {
    case 0:
      return in(t);
    case 1:
      return 1 - in(1 - t);
    default:
      return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
  }
}

// ---- The running change

class TweenJob final : public Timed {
 public:
  // `prepare` reads the value when the tween begins to move, after its delay, and returns the
  // function that moves the value to a fraction of the way.
  using Setter = std::function<void(float share)>;
  TweenJob(float seconds, std::function<Setter()> prepare)
      : _seconds(seconds), _prepare(std::move(prepare)), _start(GameClock().Time()) {}

  bool Advance() override {
    const double passed = Now() - _start - static_cast<double>(delay);
    if (passed < -kTimeTolerance) return true;
    if (!_set) _set = _prepare();
    const auto seconds = static_cast<double>(_seconds);
    if (turns >= 0 && passed + kTimeTolerance >= seconds * turns) {
      Finish();
      return false;
    }
    const double rounds = std::max(0.0, passed) / seconds;
    const double whole = std::floor(rounds);
    const auto share = static_cast<float>(rounds - whole);
    const bool back = pingPong && std::fmod(whole, 2) == 1;
    Show(back ? 1 - share : share);
    return true;
  }

  void Finish() {
    if (std::exchange(_finishing, true)) return;  // called by its own last step
    if (!_set) _set = _prepare();
    Show(pingPong && turns % 2 == 0 ? 0.0f : 1.0f);
    if (!IsRunning()) return;  // that step has cancelled it, or destroyed its object
    Cancel();
    if (then) then();
  }

  void UseUnscaledTime() {
    _unscaled = true;
    _start = Now();
  }

  Ease ease = Ease::Linear;
  float delay = 0;
  int turns = 1;  // -1: endless
  bool pingPong = false;
  std::function<void()> then;

 private:
  double Now() const { return _unscaled ? GameClock().UnscaledTime() : GameClock().Time(); }

  void Show(float share) { _set(share >= 1 ? 1 : Eased(ease, share)); }

  float _seconds;
  std::function<Setter()> _prepare;
  Setter _set;
  double _start;
  bool _unscaled = false;
  bool _finishing = false;
};

namespace {

template <class F>
void Change(const std::weak_ptr<TweenJob>& job, F&& change) {
  if (const auto running = job.lock()) change(*running);
}

Tween StartTween(Object* owner, float seconds, std::function<TweenJob::Setter()> prepare) {
  auto job = std::make_shared<TweenJob>(seconds, std::move(prepare));
  GameClock().Start(job, owner);
  return Tween(job);
}

// Tweens one property of an object to `target`, from the value that `get` returns at the start.
template <class T, class Get, class Set>
Tween TweenProperty(Object* object, T target, float seconds, Get get, Set set) {
  if (!object) return {};
  return StartTween(object, seconds, [=] {
    const T from = get(*object);
    return [=](float share) { set(*object, share == 1 ? target : Lerp(from, target, share)); };
  });
}

// The ways to get and set an object's position.
struct Place {
  Vec2 (*get)(Object&);
  void (*set)(Object&, Vec2);
};
constexpr Place kLocal{[](Object& o) { return o.Position(); },
                       [](Object& o, Vec2 at) { o.SetPosition(at); }};
constexpr Place kWorld{[](Object& o) { return o.WorldPosition(); },
                       [](Object& o, Vec2 at) { o.SetWorldPosition(at); }};
constexpr Place kAnchored{[](Object& o) { return o.MakeRect().AnchoredPosition(); },
                          [](Object& o, Vec2 at) { o.MakeRect().SetAnchoredPosition(at); }};

// The other axis stays free for whatever else moves the object.
Tween TweenAxis(Object* object, Place place, float Vec2::*axis, float target, float seconds) {
  return TweenProperty(
      object, target, seconds, [=](Object& o) { return place.get(o).*axis; },
      [=](Object& o, float value) {
        Vec2 at = place.get(o);
        at.*axis = value;
        place.set(o, at);
      });
}

}  // namespace

Color ShownColor(const Object& object) {
  if (const auto* drawable = object.Get<Drawable>()) return drawable->Tint();
  if (const auto* element = object.Get<UIElement>()) return element->Tint();
  return {};
}

void SetShownColor(Object& object, Color color) {
  if (auto* drawable = object.Get<Drawable>()) drawable->SetTint(color);
  if (auto* element = object.Get<UIElement>()) element->SetTint(color);
}

Tween& Tween::Curve(Ease ease) {
  Change(_job, [&](TweenJob& job) { job.ease = ease; });
  return *this;
}
Tween& Tween::Delay(float seconds) {
  Change(_job, [&](TweenJob& job) { job.delay = seconds; });
  return *this;
}
Tween& Tween::Repeat(int times) {
  Change(_job, [&](TweenJob& job) { job.turns = times; });
  return *this;
}
Tween& Tween::PingPong(int times) {
  Change(_job, [&](TweenJob& job) { job.turns = times, job.pingPong = true; });
  return *this;
}
Tween& Tween::Unscaled() {
  Change(_job, [](TweenJob& job) { job.UseUnscaledTime(); });
  return *this;
}
Tween& Tween::Then(std::function<void()> call) {
  Change(_job, [&](TweenJob& job) { job.then = std::move(call); });
  return *this;
}

bool Tween::IsRunning() const {
  const auto job = _job.lock();
  return job && job->IsRunning();
}

void Tween::Cancel(Ending ending) {
  const auto job = _job.lock();
  if (!job || !job->IsRunning()) return;
  if (ending == Ending::Complete) {
    job->Finish();
  } else {
    job->Cancel();
  }
}

// ---- What can be changed

Tween MoveTo(Object* object, Vec2 position, float seconds) {
  return TweenProperty(object, position, seconds, kLocal.get, kLocal.set);
}
Tween MoveXTo(Object* object, float x, float seconds) {
  return TweenAxis(object, kLocal, &Vec2::x, x, seconds);
}
Tween MoveYTo(Object* object, float y, float seconds) {
  return TweenAxis(object, kLocal, &Vec2::y, y, seconds);
}

Tween MoveWorldTo(Object* object, Vec2 position, float seconds) {
  return TweenProperty(object, position, seconds, kWorld.get, kWorld.set);
}

Tween MoveAnchoredTo(Object* object, Vec2 position, float seconds) {
  return TweenProperty(object, position, seconds, kAnchored.get, kAnchored.set);
}
Tween MoveAnchoredXTo(Object* object, float x, float seconds) {
  return TweenAxis(object, kAnchored, &Vec2::x, x, seconds);
}
Tween MoveAnchoredYTo(Object* object, float y, float seconds) {
  return TweenAxis(object, kAnchored, &Vec2::y, y, seconds);
}

Tween ScaleTo(Object* object, Vec2 scale, float seconds) {
  return TweenProperty(
      object, scale, seconds, [](const Object& o) { return o.Scale(); },
      [](Object& o, Vec2 value) { o.SetScale(value); });
}

Tween RotateTo(Object* object, float degrees, float seconds) {
  return TweenProperty(
      object, degrees, seconds, [](const Object& o) { return o.Rotation(); },
      [](Object& o, float value) { o.SetRotation(value); });
}

Tween ColorTo(Object* object, Color color, float seconds) {
  return TweenProperty(object, color, seconds, ShownColor, SetShownColor);
}

Tween FadeTo(Object* object, float alpha, float seconds) {
  return TweenProperty(
      object, alpha, seconds, [](const Object& o) { return ShownColor(o).a; },
      [](Object& o, float value) { SetShownColor(o, ShownColor(o).WithAlpha(value)); });
}

Tween FadeGroupTo(Object* object, float alpha, float seconds) {
  const auto group = [](Object& o) {
    auto* found = o.Get<CanvasGroup>();
    return found ? found : o.AddComponent<CanvasGroup>();
  };
  return TweenProperty(
      object, alpha, seconds, [group](Object& o) { return group(o)->Alpha(); },
      [group](Object& o, float value) { group(o)->SetAlpha(value); });
}

Tween ChangeValue(Object* owner, float from, float to, float seconds,
                  std::function<void(float)> step) {
  return StartTween(owner, seconds, [=] {
    return [=](float share) { step(share == 1 ? to : Lerp(from, to, share)); };
  });
}

void CancelTweens(Object* object, Tween::Ending ending) {
  for (const auto& timed : GameClock().RunningFor(object)) {
    if (const auto job = std::dynamic_pointer_cast<TweenJob>(timed)) Tween(job).Cancel(ending);
  }
}
