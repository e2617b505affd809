#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "app/events/event.h"
#include "app/qaction.h"
#include "board/strategies/board_strategy.h"

// What the level's features have in common: they listen to events for as long as their board lives,
// and do things later in the board's time.
class FeatureStrategy : public IBoardStrategy {
 public:
  void Update(MatchBoard&, float seconds) override { _worker.UpdateActions(seconds); }
  void Settle(MatchBoard&) override;
  bool IsSettled() const override;
  void OnUnInit() override;

 protected:
  void After(float seconds, std::function<void()> call);
  // For what must not be lost: when the level is saved or won before its time, it is done then.
  void AfterOrAtSave(float seconds, std::function<void()> call);

  QActionWorker _worker;
  EventListener _events;

 private:
  class OwedStep;
  std::vector<std::shared_ptr<OwedStep>> _owed;
};
