#pragma once

#include <coroutine>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/ref.h"

class Object;

// What a routine waits for; `ready` is asked once a frame.
struct Wait {
  std::function<bool()> ready;
};

Wait NextFrame();
Wait Seconds(float seconds);
Wait UnscaledSeconds(float seconds);  // also passes while the game's time stands still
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
// A lambda written behind co_await captures by reference (or `this`): the routine's variables live
// while it waits, and g++ 12 destroys twice what such a lambda has copied.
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

  // Runs on when what it waits for has come. False when the routine has ended.
  bool Resume();

 private:
  Coroutine _coroutine;
};

struct Routine::promise_type {
  struct Suspend {
    bool ready = false;
    bool await_ready() const { return ready; }
    void await_suspend(Coroutine) const {}
    void await_resume() const {}
  };

  Routine get_return_object() { return Routine(Coroutine::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { throw; }

  Suspend await_transform(Wait wait) {
    waitsFor = std::move(wait.ready);
    return {};
  }
  Suspend await_transform(Routine routine) {
    auto inner = std::make_shared<Routine>(std::move(routine));
    if (!inner->Resume()) return {.ready = true};
    waitsFor = [inner] { return !inner->Resume(); };
    return {};
  }

  std::function<bool()> waitsFor;
};

template <class Condition>
Wait Until(Condition&& condition) {
  static_assert(std::is_lvalue_reference_v<Condition> || std::is_trivially_copyable_v<Condition>,
                "capture by reference: see Routine");
  return {std::forward<Condition>(condition)};
}
