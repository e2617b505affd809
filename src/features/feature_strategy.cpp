#include "features/feature_strategy.h"

#include <algorithm>
#include <utility>

class FeatureStrategy::OwedStep : public ExecuteAction {
 public:
  OwedStep(std::function<void()> call, float delay)
      : ExecuteAction([this] { DoNow(); }, delay), _call(std::move(call)) {}

  void DoNow() {
    SetComplete();
    if (const auto call = std::exchange(_call, {})) call();
  }
  bool IsDone() const { return !_call; }

 private:
  std::function<void()> _call;
};

void FeatureStrategy::After(float seconds, std::function<void()> call) {
  _worker.AddParalelAction(std::make_shared<ExecuteAction>(std::move(call), seconds));
}

void FeatureStrategy::AfterOrAtSave(float seconds, std::function<void()> call) {
  std::erase_if(_owed, [](const auto& step) { return step->IsDone(); });
  _owed.push_back(_worker.AddParalelAction(std::make_shared<OwedStep>(std::move(call), seconds)));
}

// These calls may add further ones.
void FeatureStrategy::Settle(MatchBoard&) {
  while (!_owed.empty()) {
    for (const auto& step : std::exchange(_owed, {})) step->DoNow();
  }
}

bool FeatureStrategy::IsSettled() const {
  return std::ranges::all_of(_owed, [](const auto& step) { return step->IsDone(); });
}

void FeatureStrategy::OnUnInit() {
  _events.Clear();
  _worker.ResetActions();
}
