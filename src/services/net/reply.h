#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "engine/time/clock.h"

constexpr float kLongestWait = 10;  // seconds, for any outside service

// Waits for a condition, but at most `kLongestWait`.
inline Wait Patiently(std::function<bool()> isThere) {
  const double end = GameClock().UnscaledTime() + kLongestWait;
  return {[isThere, end] { return isThere() || GameClock().UnscaledTime() >= end; }};
}

// A service's answer that a routine can wait for. Only the first answer counts, and a missing
// one reads as an error.
//
//   const Reply<BackendAnswer> read;
//   backend.ReadData(session, read);
//   co_await read.Came();
template <class Answer>
class Reply {
 public:
  Reply() { _missing.error = "no answer in time"; }

  operator std::function<void(const Answer&)>() const {
    return [kept = _kept](const Answer& answer) {
      if (!*kept) *kept = answer;
    };
  }
  Wait Came() const {
    return Patiently([kept = _kept] { return kept->has_value(); });
  }
  const Answer& operator*() const { return *_kept ? **_kept : _missing; }
  const Answer* operator->() const { return &**this; }

 private:
  std::shared_ptr<std::optional<Answer>> _kept = std::make_shared<std::optional<Answer>>();
  Answer _missing;
};
