#include "app/qaction.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Log = std::vector<std::string>;

class LoggedAction : public QAction {
 public:
  LoggedAction(Log& log, std::string name, bool instant = false)
      : _log(log), _name(std::move(name)), _instant(instant) {}
  void Start() override {
    _log.push_back(_name + ".Start");
    if (_instant) SetComplete();
  }
  void Update(float) override { _log.push_back(_name + ".Update"); }
  void End() override {
    _log.push_back(_name + ".End");
    if (atEnd) atEnd();
  }
  std::function<void()> atEnd;

 private:
  Log& _log;
  std::string _name;
  bool _instant;
};

struct QActionTest : testing::Test {
  std::shared_ptr<LoggedAction> Make(std::string name, bool instant = false) {
    return std::make_shared<LoggedAction>(log, std::move(name), instant);
  }
  Log log;
  QActionWorker worker;
};

}  // namespace

TEST_F(QActionTest, NextStepStartsInTheFrameAfterTheWait) {
  worker.AddAction(std::make_shared<WaitAction>(0.5f));
  worker.AddAction(Make("B"));
  for (int frame = 0; frame < 3; ++frame) worker.UpdateActions(0.2f);
  EXPECT_THAT(log, IsEmpty());
  worker.UpdateActions(0.2f);
  EXPECT_THAT(log, ElementsAre("B.Start", "B.Update"));
}

TEST_F(QActionTest, InstantStepsRunThroughInOneFrame) {
  const auto a = worker.AddAction(Make("A"));
  worker.AddAction(Make("B", true));
  worker.AddAction(Make("C"));
  a->SetComplete();
  log.clear();
  worker.UpdateActions(0.1f);
  EXPECT_THAT(log, ElementsAre("A.End", "B.Start", "B.End", "C.Start", "C.Update"));
}

TEST_F(QActionTest, ChainRestartsWhenItsEndIsComplete) {
  worker.AddAction(Make("A"))->SetComplete();
  EXPECT_EQ(worker.GetLastAction(), nullptr);
  worker.AddAction(Make("B"));
  EXPECT_THAT(log, ElementsAre("A.Start", "B.Start"));
}

TEST_F(QActionTest, ResetEndsOnlyRunningSteps) {
  worker.AddAction(Make("A"));
  worker.AddAction(Make("B"));
  worker.ResetActions();
  worker.UpdateActions(0.1f);
  EXPECT_THAT(log, ElementsAre("A.Start", "A.End"));
}

TEST_F(QActionTest, AStepMayResetItsWorker) {
  const auto a = worker.AddParalelAction(Make("A"));
  worker.AddParalelAction(Make("B"));
  a->atEnd = [&] { worker.ResetActions(); };
  a->SetComplete();
  log.clear();
  worker.UpdateActions(0.1f);
  EXPECT_THAT(log, ElementsAre("A.End", "B.End"));
  EXPECT_THAT(worker.RunningActions(), IsEmpty());
}

TEST_F(QActionTest, DelayedCallRunsOnce) {
  int calls = 0;
  worker.AddParalelAction(std::make_shared<ExecuteAction>([&] { ++calls; }, 0.0f));
  worker.UpdateActions(0.1f);
  EXPECT_EQ(calls, 1);
  worker.UpdateActions(0.1f);
  EXPECT_EQ(calls, 1);
}
