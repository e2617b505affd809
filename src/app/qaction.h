#pragma once

#include <functional>
#include <memory>
#include <vector>

// A step of work that takes several frames: a chip that falls, a power-up's effect, a pause. A
// QActionWorker runs it.
class QAction {
 public:
  virtual ~QAction() = default;

  virtual void Start() {}
  virtual void Update(float /*seconds*/) {}  // each frame, until the step is complete
  virtual void End() {}
  virtual void Break() {}  // called by whoever holds the step, never by the worker
  virtual void Suspend(bool /*isSuspended*/) {}

  bool IsComplete() const { return _isComplete; }
  void SetComplete() { _isComplete = true; }

  // Starts when this step has ended.
  void AddAction(std::shared_ptr<QAction> next) { _next.push_back(std::move(next)); }

 protected:
  bool _isComplete = false;

 private:
  friend class QActionWorker;
  std::vector<std::shared_ptr<QAction>> _next;
};

// Runs steps in parallel and in sequence. Steps may add steps and reset their own worker.
class QActionWorker {
 public:
  using ActionList = std::vector<std::shared_ptr<QAction>>;

  QActionWorker() = default;
  QActionWorker(const QActionWorker&) = delete;
  QActionWorker& operator=(const QActionWorker&) = delete;
  virtual ~QActionWorker() { ResetActions(); }

  // Starts the step now. Like AddAction, returns its argument.
  template <class T>
  std::shared_ptr<T> AddParalelAction(std::shared_ptr<T> action) {
    StartAction(action);
    return action;
  }
  // Starts the step when the previous one added in this way has ended.
  template <class T>
  std::shared_ptr<T> AddAction(std::shared_ptr<T> action) {
    ChainAction(action);
    return action;
  }

  // Call once a frame. A step that completes in its update is ended in the next frame, and the
  // steps that wait for it start right then.
  void UpdateActions(float seconds);
  // Ends the running steps and drops the waiting ones.
  void ResetActions();
  void Suspend(bool isSuspended);

  std::shared_ptr<QAction> GetLastAction();  // the end of the chain; null if it is complete
  const ActionList& RunningActions() const { return _actionsList; }

 private:
  void StartAction(std::shared_ptr<QAction> action);
  void ChainAction(std::shared_ptr<QAction> action);

  ActionList _actionsList;  // in the order of their start
  std::shared_ptr<QAction> _lastAction;
};

class WaitAction : public QAction {
 public:
  explicit WaitAction(float seconds) : _time(seconds) {}
  void Update(float seconds) override;

 private:
  float _time;
};

class ExecuteAction : public QAction {
 public:
  ExecuteAction(std::function<void()> action, float delay)
      : _action(std::move(action)), _delay(delay) {}
  void Update(float seconds) override;

 private:
  std::function<void()> _action;
  float _delay;
};
