/*
 * Keeps scaled and unscaled time, and runs delayed calls and routines, which share the `Timed`
 * interface. `Start` puts them on one list, `AdvanceTimed` advances those still running, and a
 * false from `Advance` means that the work is over. Ended work stays on the list until
 * `DropEnded`, so that cancelling during a pass doesn't disturb the loop.
 */
#include "engine/time/clock.h"

#include <algorithm>

#include "engine/scene/object.h"

Clock& GameClock() {
  static Clock clock;
  return clock;
}

TimedHandle Clock::Start(std::shared_ptr<Timed> timed, Referable* owner) {
  timed->_owned = owner != nullptr;
  timed->_owner = owner;
  _timed.push_back(timed);
  return TimedHandle(timed);
}

void Clock::BeginFrame(float seconds) {
  _unscaledDelta = seconds;
  _delta = seconds * _scale;
  // Summed as doubles, since a float would lose small frame times as the total grows. At scale
  // 0.5, a frame of 0.02 s adds 0.02 here and 0.01 to `_time`.
  _unscaledTime += static_cast<double>(_unscaledDelta);
  _time += static_cast<double>(_delta);
  ++_frame;
}

void Clock::AdvanceTimed() {
  // Work that is started below first advances in the next frame.
  const std::size_t count = _timed.size();
  for (std::size_t i = 0; i < count && i < _timed.size(); ++i) {
    // A copy keeps the work alive even if `Advance` changes the list.
    const std::shared_ptr<Timed> timed = _timed[i];
    if (timed->IsRunning() && !timed->Advance()) timed->Cancel();
  }
}

void Clock::DropEnded() {
  // Freeing these may start or stop other work, so take them off the list first.
  std::vector<std::shared_ptr<Timed>> ended;
  std::erase_if(_timed, [&ended](const auto& timed) {
    if (timed->IsRunning()) return false;
    ended.push_back(timed);
    return true;
  });
}

std::vector<std::shared_ptr<Timed>> Clock::RunningFor(const Referable* owner) const {
  std::vector<std::shared_ptr<Timed>> found;
  for (const auto& timed : _timed) {
    // Testing `_owned` keeps a null `owner` from matching work that was started without one.
    if (timed->_owned && timed->IsRunning() && timed->_owner == owner) found.push_back(timed);
  }
  return found;
}

void Clock::Clear() {
  for (const auto& timed : _timed) timed->Cancel();
  DropEnded();
  *this = Clock();
}

// ---- Delayed calls and routines

namespace {

class Delay final : public Timed {
 public:
  // The tolerance keeps a rounding error from delaying the call by a frame.
  Delay(double end, bool unscaled, std::function<void()> call)
      : _end(end - kTimeTolerance), _unscaled(unscaled), _call(std::move(call)) {}

  bool Advance() override {
    const Clock& clock = GameClock();
    if ((_unscaled ? clock.UnscaledTime() : clock.Time()) < _end) return true;
    // Ended before the call, so that the call no longer finds it among the running work.
    Cancel();
    _call();
    return false;
  }

 private:
  double _end;
  bool _unscaled;
  std::function<void()> _call;
};

class RoutineJob final : public Timed {
 public:
  explicit RoutineJob(Routine routine) { _routines.push_back(std::move(routine)); }
  ~RoutineJob() override {
    while (!_routines.empty()) _routines.pop_back();  // later ones use what earlier ones hold
  }

  bool Advance() override {
    // Only the innermost routine is asked. If A awaits B, B is pushed and resumed at once, and
    // when B ends, A goes on in the same pass.
    if (!_routines.back().IsReady()) return true;
    // A routine may stop this job or destroy its owner: then none of its routines continues.
    while (IsRunning()) {
      Routine& current = _routines.back();
      current.Resume();
      if (current.HasEnded()) {
        _routines.pop_back();
        if (_routines.empty()) return false;
      } else if (std::optional<Routine> awaited = current.TakeAwaited()) {
        _routines.push_back(std::move(*awaited));
      } else {
        return true;
      }
    }
    return true;
  }

 private:
  std::vector<Routine> _routines;  // each waits for the next one
};

}  // namespace

DelayedCall Clock::After(float seconds, std::function<void()> call, Referable* owner) {
  const double end = _time + static_cast<double>(seconds);
  return Start(std::make_shared<Delay>(end, false, std::move(call)), owner);
}

DelayedCall Clock::AfterUnscaled(float seconds, std::function<void()> call, Referable* owner) {
  const double end = _unscaledTime + static_cast<double>(seconds);
  return Start(std::make_shared<Delay>(end, true, std::move(call)), owner);
}

RoutineHandle Clock::Run(Routine routine, Referable* owner) {
  const auto job = std::make_shared<RoutineJob>(std::move(routine));
  const RoutineHandle handle = Start(job, owner);
  // The routine runs up to its first wait before `Run` returns.
  if (!job->Advance()) job->Cancel();
  return handle;
}

void Clock::StopRoutines(const Referable* owner) {
  for (const auto& timed : RunningFor(owner)) {
    // Delayed calls of the same owner go on.
    if (dynamic_cast<RoutineJob*>(timed.get())) timed->Cancel();
  }
}

Wait NextFrame() {
  // Compares frame numbers, so a routine started by a `Step` isn't resumed by `AdvanceTimed` in
  // the same frame.
  return {[frame = GameClock().Frame()] { return GameClock().Frame() != frame; }};
}

Wait Seconds(float seconds) {
  // Scaled time, so the wait stands still while the scale is 0.
  const double end = GameClock().Time() + static_cast<double>(seconds) - kTimeTolerance;
  return {[end] { return GameClock().Time() >= end; }};
}

Wait Gone(Ref<Object> object) {
  return {[object] { return !object; }};
}
