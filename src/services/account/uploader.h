#pragma once

#include <deque>

#include "engine/time/clock.h"
#include "services/net/account_backend.h"

// Stores copies of the save one after the other, so that an old one never overtakes a newer one.
class Uploader : public Referable {
 public:
  // Takes the place of a waiting copy with the same keys. `ended` comes once, however it goes, and
  // within ten seconds.
  void Store(const Session& session, IAccountBackend::Pairs halves,
             std::function<void()> ended = {});
  bool IsIdle() const { return !_work.IsRunning(); }

 private:
  struct Upload {
    Session session;
    IAccountBackend::Pairs halves;
  };
  Routine Work();

  std::deque<std::shared_ptr<Upload>> _waiting;
  RoutineHandle _work;
};
