#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "app/events/event.h"
#include "app/qaction.h"
#include "board/strategies/board_strategy.h"

// Base of the level's features: listens to events while the board exists, and makes delayed
// calls on the board's clock.
class FeatureStrategy : public IBoardStrategy {
 public:
  void Update(MatchBoard&, float seconds) override { _worker.UpdateActions(seconds); }
  void Settle(MatchBoard&) override;
  bool IsSettled() const override;
  void OnUnInit() override;

 protected:
  void After(float seconds, std::function<void()> call);
  // For calls that must not be lost: if the level is saved or won earlier, they are made then.
  void AfterOrAtSave(float seconds, std::function<void()> call);

  QActionWorker _worker;
  EventListener _events;

 private:
  class OwedStep;
  std::vector<std::shared_ptr<OwedStep>> _owed;
};
