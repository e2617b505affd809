#pragma once

#include <coroutine>
#include <functional>
#include <optional>
#include <type_traits>
#include <utility>

#include "engine/basics/ref.h"

class Object;

// What a routine waits for; `ready` is called once a frame.
struct Wait {
  std::function<bool()> ready;
};

Wait NextFrame();
Wait Seconds(float seconds);
template <class Condition>
Wait Until(Condition&& condition);
Wait Gone(Ref<Object> object);  // until the object is destroyed

// A piece of work that takes several frames:
//
//   Routine Blink() {
//     for (;;) {
//       co_await Seconds(0.5f);
//       _caption->SetActive(!_caption->IsActive());
//     }
//   }
//
// `Run(Blink())` runs it up to its first wait at once. A routine may wait for another one with
// `co_await Other()`. Pass arguments by value: they must live as long as the routine.
//
// A lambda after co_await must capture by reference (or `this`), as g++ 12 destroys copied captures
// twice. This is safe: the routine's variables live while it waits.
class Routine {
 public:
  struct promise_type;
  using Coroutine = std::coroutine_handle<promise_type>;

  explicit Routine(Coroutine coroutine) : _coroutine(coroutine) {}
  Routine(Routine&& other) noexcept : _coroutine(std::exchange(other._coroutine, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(_coroutine, other._coroutine);
    return *this;
  }
  ~Routine() {
    if (_coroutine) _coroutine.destroy();
  }

  // For the clock, which resumes the routine after each wait.
  bool IsReady() const;  // the wait is over
  void Resume();
  bool HasEnded() const { return _coroutine.done(); }
  std::optional<Routine> TakeAwaited();  // the routine that this one now waits for

 private:
  Coroutine _coroutine;
};

struct Routine::promise_type {
  Routine get_return_object() { return Routine(Coroutine::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { throw; }

  std::suspend_always await_transform(Wait wait) {
    isReady = std::move(wait.ready);
    return {};
  }
  std::suspend_always await_transform(Routine routine) {
    awaited = std::move(routine);
    return {};
  }

  std::function<bool()> isReady;
  std::optional<Routine> awaited;
};

inline bool Routine::IsReady() const {
  const auto& isReady = _coroutine.promise().isReady;
  return !isReady || isReady();
}
inline void Routine::Resume() {
  _coroutine.promise().isReady = nullptr;
  _coroutine.resume();
}
inline std::optional<Routine> Routine::TakeAwaited() {
  return std::exchange(_coroutine.promise().awaited, std::nullopt);
}

template <class Condition>
Wait Until(Condition&& condition) {
  static_assert(std::is_lvalue_reference_v<Condition> || std::is_trivially_copyable_v<Condition>,
                "capture by reference: see Routine");
  return {std::forward<Condition>(condition)};
}
