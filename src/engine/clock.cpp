/*
 * Keeps scaled and unscaled time and runs work that is spread over frames. Delayed calls and
 * routines are both wrapped as Timed entries in one list. BeginFrame moves the two times on, and
 * AdvanceTimed gives each entry a turn, then erases those that have finished, were cancelled or
 * lost their owner.
 */
#include "engine/clock.h"

#include <algorithm>

#include "engine/object.h"

Clock& GameClock() {
  static Clock clock;
  return clock;
}

TimedHandle Clock::Start(std::shared_ptr<Timed> timed, Ref<Referable> owner) {
  // Must be read before the move, which empties `owner`. The flag later tells an entry whose owner
  // was destroyed from one that never had an owner.
  timed->_owned = static_cast<bool>(owner);
  timed->_owner = std::move(owner);
  _timed.push_back(timed);
  return TimedHandle(timed);
}

void Clock::BeginFrame(float seconds) {
  _unscaledDelta = seconds;
  _delta = seconds * _scale;
  _unscaledTime += static_cast<double>(_unscaledDelta);
  _time += static_cast<double>(_delta);
  ++_frame;
}

void Clock::AdvanceTimed() {
  // What is started by the work below is first advanced in the next frame.
  const std::size_t count = _timed.size();
  // The second bound matters when the work calls Clear, which shortens the list during the loop.
  for (std::size_t i = 0; i < count && i < _timed.size(); ++i) {
    // A copy, not a reference: work may add to the list and so move its elements, or drop this
    // entry while it runs.
    const std::shared_ptr<Timed> timed = _timed[i];
    if (timed->_owned && !timed->_owner) timed->_cancelled = true;
    if (!timed->_cancelled && !timed->Advance()) timed->_cancelled = true;
  }
  std::erase_if(_timed, [](const auto& timed) { return timed->_cancelled; });
}

std::vector<std::shared_ptr<Timed>> Clock::RunningFor(const Referable* owner) const {
  std::vector<std::shared_ptr<Timed>> found;
  for (const auto& timed : _timed) {
    if (timed->_owned && !timed->_cancelled && timed->_owner == owner) found.push_back(timed);
  }
  return found;
}

void Clock::Clear() {
  for (const auto& timed : _timed) timed->_cancelled = true;
  _timed.clear();
  *this = Clock();
}

// ---- Delayed calls

namespace {

class Delay final : public Timed {
 public:
  Delay(double end, bool unscaled, std::function<void()> call)
      : _end(end - kTimeTolerance), _unscaled(unscaled), _call(std::move(call)) {}

  bool Advance() override {
    const Clock& clock = GameClock();
    if ((_unscaled ? clock.UnscaledTime() : clock.Time()) < _end) return true;
    // Ends the delay before its call, so that it no longer counts as running while its own work is
    // under way.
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
  explicit RoutineJob(Routine routine) : _routine(std::move(routine)) {}
  bool Advance() override { return _routine.Resume(); }

 private:
  Routine _routine;
};

}  // namespace

DelayedCall Clock::After(float seconds, std::function<void()> call, Ref<Referable> owner) {
  return Start(
      std::make_shared<Delay>(_time + static_cast<double>(seconds), false, std::move(call)),
      std::move(owner));
}

DelayedCall Clock::AfterUnscaled(float seconds, std::function<void()> call, Ref<Referable> owner) {
  return Start(
      std::make_shared<Delay>(_unscaledTime + static_cast<double>(seconds), true, std::move(call)),
      std::move(owner));
}

// ---- Routines

RoutineHandle Clock::Run(Routine routine, Ref<Referable> owner) {
  const auto job = std::make_shared<RoutineJob>(std::move(routine));
  const RoutineHandle handle = Start(job, std::move(owner));
  // The routine runs to its first wait before Run returns. It is already in the list by then, so
  // its own code can find it through its owner.
  if (!job->Advance()) job->Cancel();
  return handle;
}

void Clock::StopRoutines(const Referable* owner) {
  for (const auto& timed : RunningFor(owner)) {
    if (dynamic_cast<RoutineJob*>(timed.get())) timed->Cancel();
  }
}

bool Routine::Resume() {
  promise_type& promise = _coroutine.promise();
  if (promise.waitsFor && !promise.waitsFor()) return true;
  // Cleared before resuming, because the coroutine may set its next condition while it runs.
  promise.waitsFor = nullptr;
  _coroutine.resume();
  return !_coroutine.done();
}

Wait NextFrame() {
  return {[] { return true; }};
}

Wait Seconds(float seconds) {
  // The end is fixed when Seconds is called. It follows scaled time, so it doesn't come nearer
  // while the scale is 0. The tolerance absorbs rounding in the summed frame times.
  const double end = GameClock().Time() + static_cast<double>(seconds) - kTimeTolerance;
  return {[end] { return GameClock().Time() >= end; }};
}

Wait UnscaledSeconds(float seconds) {
  const double end = GameClock().UnscaledTime() + static_cast<double>(seconds) - kTimeTolerance;
  return {[end] { return GameClock().UnscaledTime() >= end; }};
}

// A handle that is empty from the start counts as gone at once.
Wait Gone(Ref<Object> object) {
  return {[object] { return !object; }};
}
