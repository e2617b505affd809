#include "app/qaction.h"

#include <utility>

void QActionWorker::StartAction(std::shared_ptr<QAction> action) {
  action->Start();
  _actionsList.push_back(std::move(action));
}

void QActionWorker::ChainAction(std::shared_ptr<QAction> action) {
  if (const auto last = GetLastAction()) {
    last->AddAction(action);
  } else {
    StartAction(action);
  }
  _lastAction = std::move(action);
}

std::shared_ptr<QAction> QActionWorker::GetLastAction() {
  if (_lastAction && _lastAction->IsComplete()) _lastAction = nullptr;
  return _lastAction;
}

void QActionWorker::UpdateActions(float seconds) {
  // A step may add steps and reset the worker while it is called, so each pass rereads the list and
  // holds its current step.
  for (std::size_t i = 0; i < _actionsList.size();) {
    const std::shared_ptr<QAction> action = _actionsList[i];
    if (!action->IsComplete()) {
      ++i;
      action->Update(seconds);
      continue;
    }
    _actionsList.erase(_actionsList.begin() + static_cast<std::ptrdiff_t>(i));
    action->End();
    for (const auto& next : std::exchange(action->_next, {})) StartAction(next);
  }
}

void QActionWorker::ResetActions() {
  for (const auto& action : std::exchange(_actionsList, {})) action->End();
  _actionsList.clear();
  _lastAction = nullptr;
}

void QActionWorker::Suspend(bool isSuspended) {
  for (std::size_t i = 0; i < _actionsList.size(); ++i) {
    const std::shared_ptr<QAction> action = _actionsList[i];
    action->Suspend(isSuspended);
  }
}

void WaitAction::Update(float seconds) {
  _time -= seconds;
  if (_time <= 0) SetComplete();
}

void ExecuteAction::Update(float seconds) {
  _delay -= seconds;
  if (_delay > 0) return;
  SetComplete();
  _action();
}
