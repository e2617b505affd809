#pragma once

#include <functional>
#include <future>
#include <utility>

#include "engine/time/clock.h"

// When the game is notified that background work is done: in a player's game, as soon as it is. A
// script or test runs far ahead of the disk, but must be reproducible: it waits for the work and is
// notified `framesLate` frames later.
struct SideWorkPace {
  bool isAwaited = true;
  std::function<int()> framesLate = [] { return 0; };
};
inline SideWorkPace& TheSideWorkPace() {
  static SideWorkPace pace;
  return pace;
}

// Runs work on a background thread, one piece after the other.
template <class Result>
class SideWork {
 public:
  using Done = std::function<void(const Result&)>;

  // `done` is called in a later frame.
  void Do(std::function<Result()> work, Done done = {}) {
    _last = std::async(std::launch::async, [before = _last, work = std::move(work)]() mutable {
      if (before.valid()) std::exchange(before, {}).wait();
      return work();
    });
    if (TheSideWorkPace().isAwaited) Wait();
    if (done) GameClock().Run(Tell(_last, std::move(done)));
  }
  void Wait() const {
    if (_last.valid()) _last.wait();
  }
  bool IsDone() const {
    return !_last.valid() || _last.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  }
  const Result& LastResult() const { return _last.get(); }  // waits for it

 private:
  using Outcome = std::shared_future<Result>;
  static Routine Tell(Outcome outcome, Done done) {
    for (int late = TheSideWorkPace().framesLate(); late > 0; --late) co_await NextFrame();
    co_await Until(
        [&] { return outcome.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
    done(outcome.get());
  }

  Outcome _last;
};
