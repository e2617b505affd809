#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/basics/ref.h"
#include "engine/time/routine.h"

// Something that runs over several frames on the clock: a routine, a tween or a delayed call.
class Timed {
 public:
  virtual ~Timed() = default;
  virtual bool Advance() = 0;  // false when it has ended
  void Cancel() { _cancelled = true; }
  bool IsRunning() const { return !_cancelled && (!_owned || _owner); }

 private:
  friend class Clock;
  Ref<Referable> _owner;
  bool _owned = false;
  bool _cancelled = false;
};

// Holds a running Timed weakly: empty handles and ended work are harmless.
class TimedHandle {
 public:
  TimedHandle() = default;
  explicit TimedHandle(std::weak_ptr<Timed> timed) : _timed(std::move(timed)) {}
  bool IsRunning() const {
    const auto timed = _timed.lock();
    return timed && timed->IsRunning();
  }
  void Stop() {
    if (const auto timed = _timed.lock()) timed->Cancel();
  }

 private:
  std::weak_ptr<Timed> _timed;
};
using RoutineHandle = TimedHandle;
using DelayedCall = TimedHandle;

// The game's only clock. Work that ends in the same frame ends in the order in which it was
// started.
class Clock {
 public:
  double Time() const { return _time; }  // seconds of game time; stops at scale 0
  double UnscaledTime() const { return _unscaledTime; }
  float Delta() const { return _delta; }
  float UnscaledDelta() const { return _unscaledDelta; }
  int Frame() const { return _frame; }
  float Scale() const { return _scale; }
  void SetScale(float scale) { _scale = scale; }

  // If work is given an owner, it ends with it.
  TimedHandle Start(std::shared_ptr<Timed> timed, Referable* owner = nullptr);
  DelayedCall After(float seconds, std::function<void()> call, Referable* owner = nullptr);
  DelayedCall AfterUnscaled(float seconds, std::function<void()> call, Referable* owner = nullptr);
  RoutineHandle Run(Routine routine, Referable* owner = nullptr);  // its first part runs now
  void StopRoutines(const Referable* owner);

  // An owner's running work, in the order in which it was started.
  std::vector<std::shared_ptr<Timed>> RunningFor(const Referable* owner) const;

  void BeginFrame(float seconds);
  void AdvanceTimed();
  void DropEnded();  // at the end of the frame
  void Clear();      // drops all running work

 private:
  std::vector<std::shared_ptr<Timed>> _timed;  // in the order of their start
  double _time = 0, _unscaledTime = 0;
  float _delta = 0, _unscaledDelta = 0, _scale = 1;
  int _frame = 0;
};

// Times are sums of frame times: a wait of 0.35 s must end in the frame that reaches 0.35 s even
// if the sum is a trifle short.
constexpr double kTimeTolerance = 1e-4;

Clock& GameClock();
