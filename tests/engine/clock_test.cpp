// Routines, tweens and delayed calls share one clock and one order.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Host : public Component {};

class ClockTest : public testing::Test {
 public:
  void SetUp() override { host = Scenes().Add("Host")->AddComponent<Host>(); }
  void TearDown() override {
    Scenes().Clear();
    GameClock().Clear();
  }
  void Pass(float seconds, float frame = 1 / 60.0f) {
    for (float passed = 0; passed < seconds - frame / 2; passed += frame) {
      GameClock().BeginFrame(frame);
      Scenes().Advance();
      Scenes().EndFrame();
    }
  }
  Routine Note(std::string name, float seconds) {
    log.push_back(name + " begins");
    co_await Seconds(seconds);
    log.push_back(name + " ends");
  }

  Ref<Host> host;
  std::vector<std::string> log;
};

TEST_F(ClockTest, WorkThatEndsTogetherEndsInStartingOrder) {
  host->After(0.35f, [this] { log.push_back("call"); });
  MoveTo(&host->GetObject(), {1, 0}, 0.35f).Then([this] { log.push_back("tween"); });
  host->Run(Note("routine", 0.35f));
  host->After(0.35f, [this] { log.push_back("last"); });
  Pass(0.34f);
  EXPECT_THAT(log, ElementsAre("routine begins"));
  Pass(1 / 60.0f);
  EXPECT_THAT(log, ElementsAre("routine begins", "call", "tween", "routine ends", "last"));
}

TEST_F(ClockTest, ARoutineWaitsForAnotherAndEndsWhenItsObjectIsDisabled) {
  const auto outer = [](ClockTest* test) -> Routine {
    co_await test->Note("inner", 0.1f);
    test->log.push_back("outer goes on");
    co_await Until([test] { return test->log.size() > 3; });
    test->log.push_back("never");
  };
  const RoutineHandle handle = host->Run(outer(this));
  host->After(0.2f, [this] { log.push_back("call in sleep"); });
  Pass(0.15f);
  EXPECT_THAT(log, ElementsAre("inner begins", "inner ends", "outer goes on"));
  host->SetActive(false);
  EXPECT_FALSE(handle.IsRunning());
  Pass(0.2f);
  EXPECT_EQ(log.back(), "call in sleep");
}

TEST_F(ClockTest, WorkEndsWithItsOwner) {
  host->After(0.1f, [this] { log.push_back("call"); });
  host->Run(Note("routine", 0.1f));
  Tween tween = MoveTo(&host->GetObject(), {1, 0}, 0.1f).Then([this] { log.push_back("tween"); });
  Scenes().Destroy(&host->GetObject());
  Pass(0.3f);
  EXPECT_THAT(log, ElementsAre("routine begins"));
  tween.Cancel(Tween::Ending::Complete);  // the object is gone: nothing to complete
  EXPECT_THAT(log, ElementsAre("routine begins"));
}

TEST_F(ClockTest, NoRoutineContinuesAfterItsOwner) {
  const auto outer = [](ClockTest* test) -> Routine {
    const auto inner = [](ClockTest* clockTest) -> Routine {
      co_await NextFrame();
      Scenes().DestroyNow(&clockTest->host->GetObject());
    };
    co_await inner(test);
    test->log.push_back("outer goes on");
  };
  host->Run(outer(this));
  Pass(0.1f);
  EXPECT_FALSE(host);
  // An object destroyed in this frame may still be running code, and start more work.
  Component* component = Scenes().Add("Other")->AddComponent<Host>();
  Scenes().DestroyNow(&component->GetObject());
  component->After(0.1f, [this] { log.push_back("call"); });
  MoveTo(&component->GetObject(), {1, 0}, 0.1f).Then([this] { log.push_back("tween"); });
  Pass(0.3f);
  EXPECT_THAT(log, IsEmpty());
}

TEST_F(ClockTest, AStoppedRoutineFreesItsVariables) {
  struct Claim {
    std::string& state;
    explicit Claim(std::string& claimed) : state(claimed) { state = "claimed"; }
    ~Claim() { state = "free"; }
  };
  struct Worker : Component {
    std::string state;
    Routine Work() {
      const Claim claim(state);
      std::string tool;
      co_await Use(tool);
    }
    static Routine Use(std::string& tool) {
      const Claim claim(tool);
      co_await Seconds(10);
    }
  };
  auto* worker = Scenes().Add("Worker")->AddComponent<Worker>();
  worker->Run(worker->Work());
  EXPECT_EQ(worker->state, "claimed");
  worker->SetActive(false);
  Pass(0.1f);
  EXPECT_EQ(worker->state, "free");
  worker->SetActive(true);
  worker->Run(worker->Work());
  Scenes().Destroy(&worker->GetObject());
  Pass(0.1f);  // the sanitizer would report a claim that outlives its worker
}

TEST_F(ClockTest, TheNextFrameIsNeverThisOne) {
  const auto count = [](ClockTest* test) -> Routine {
    for (;;) {
      test->log.push_back(std::to_string(GameClock().Frame()));
      co_await NextFrame();
    }
  };
  GameClock().BeginFrame(0.1f);
  host->Run(count(this));  // as a step does, before the routines of the frame
  GameClock().AdvanceTimed();
  Pass(0.2f, 0.1f);
  EXPECT_THAT(log, ElementsAre("1", "2", "3"));
}

TEST_F(ClockTest, TheLastStepOfATweenMayStopIt) {
  Tween tween;
  const std::function<void()> ends[] = {
      [&] { tween.Cancel(); },
      [&] { Scenes().DestroyNow(&host->GetObject()); },
  };
  for (const auto& end : ends) {
    tween = ChangeValue(&host->GetObject(), 0, 1, 0.1f, [&](float value) {
      if (value == 1) end();
    });
    tween.Then([this] { log.push_back("tween"); });
    Pass(0.2f);
    EXPECT_FALSE(tween.IsRunning());
  }
  EXPECT_THAT(log, IsEmpty());
}

TEST_F(ClockTest, TweensReachTheirTargetExactly) {
  Object* object = &host->GetObject();
  const struct {
    const char* what;
    std::function<Tween()> start;
    float after, x;
  } cases[] = {
      {"plain", [=] { return MoveXTo(object, 0.7f, 0.3f); }, 0.3f, 0.7f},
      {"back overshoots", [=] { return MoveXTo(object, 1, 1).Curve(Ease::OutBack); }, 0.6f,
       1.0994f},
      {"delay", [=] { return MoveXTo(object, 1, 0.5f).Delay(0.5f); }, 0.76f, 0.52f},
      {"repeat", [=] { return MoveXTo(object, 1, 0.4f).Repeat(2); }, 0.5f, 0.25f},
      {"there and back", [=] { return MoveXTo(object, 1, 0.4f).PingPong(2); }, 0.9f, 0},
      {"endless", [=] { return MoveXTo(object, 1, 0.4f).PingPong(-1); }, 4.1f, 0.25f},
      {"no time", [=] { return MoveXTo(object, 2, 0); }, 0.02f, 2},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.what);
    object->SetPosition({0, 0});
    Tween tween = test.start();
    Pass(test.after, 0.02f);
    EXPECT_NEAR(object->Position().x, test.x, 0.002f);
    tween.Cancel();
  }
}

TEST_F(ClockTest, EachAxisMovesAtItsOwnPaceInEverySpace) {
  Object* parent = &host->GetObject();
  parent->SetPosition({10, 20});
  parent->SetScale(2);
  using Move = Tween (*)(Object*, float, float);
  const struct {
    const char* space;
    Move x, y;
    Vec2 (*place)(Object&);
  } cases[] = {
      {"local", MoveXTo, MoveYTo, [](Object& o) { return o.Position(); }},
      {"anchored", MoveAnchoredXTo, MoveAnchoredYTo,
       [](Object& o) { return o.Rect()->AnchoredPosition(); }},
  };
  parent->MakeRect();
  for (const auto& test : cases) {
    SCOPED_TRACE(test.space);
    Object* object = parent->Add("Moved");
    object->MakeRect().SetAnchor({1, 1});
    const Vec2 from = test.place(*object);
    test.x(object, from.x + 4, 0.5f);
    test.y(object, from.y + 8, 1);
    Pass(0.5f, 0.02f);
    EXPECT_LT(Distance(test.place(*object), from + Vec2{4, 4}), 0.01f);
    Pass(0.5f, 0.02f);
    EXPECT_LT(Distance(test.place(*object), from + Vec2{4, 8}), 0.01f);
  }
}

TEST_F(ClockTest, TweensOfAnObjectEndTogether) {
  Object* object = &host->GetObject();
  for (const auto ending : {Tween::Ending::Drop, Tween::Ending::Complete}) {
    MoveXTo(object, 1, 1).Then([this] { log.push_back("x"); });
    MoveYTo(object, 1, 1).Delay(5).Then([this] { log.push_back("y"); });
    host->After(0.1f, [this] { log.push_back("call"); });
    CancelTweens(object, ending);
    Pass(0.2f);
  }
  EXPECT_THAT(log, ElementsAre("call", "x", "y", "call"));
  EXPECT_EQ(object->Position(), (Vec2{1, 1}));
}

// Each family at its start and end, and after a quarter of the time.
TEST(Ease, Curves) {
  const struct {
    Ease in;
    float atQuarter;
  } families[] = {
      {Ease::InQuad, 0.0625f},   {Ease::InCubic, 0.0156f}, {Ease::InSine, 0.0761f},
      {Ease::InExpo, 0.0055f},   {Ease::InBack, -0.0641f}, {Ease::InElastic, -0.0055f},
      {Ease::InBounce, 0.0273f},
  };
  for (const auto& family : families) {
    const int in = static_cast<int>(family.in);
    SCOPED_TRACE(NamesOf(Ease())[static_cast<std::size_t>(in)].name);
    const Ease out = static_cast<Ease>(in + 1), inOut = static_cast<Ease>(in + 2);
    EXPECT_NEAR(Eased(family.in, 0.25f), family.atQuarter, 1e-4f);
    EXPECT_NEAR(Eased(out, 0.75f), 1 - family.atQuarter, 1e-4f);
    EXPECT_NEAR(Eased(inOut, 0.125f), family.atQuarter / 2, 1e-4f);
    EXPECT_NEAR(Eased(inOut, 0.875f), 1 - family.atQuarter / 2, 1e-4f);
    for (const Ease ease : {family.in, out, inOut}) {
      EXPECT_NEAR(Eased(ease, 0), 0, 1e-4f);
      EXPECT_NEAR(Eased(ease, 1), 1, 1e-4f);
    }
  }
}

TEST_F(ClockTest, StoppedTimeStopsAllButUnscaledWork) {
  Object* object = &host->GetObject();
  MoveXTo(object, 1, 0.2f);
  MoveYTo(object, 1, 0.2f).Unscaled();
  GameClock().AfterUnscaled(0.1f, [this] { log.push_back("unscaled"); });
  GameClock().After(0.1f, [this] { log.push_back("scaled"); });
  GameClock().SetScale(0);
  Pass(0.5f);
  EXPECT_EQ(object->Position(), (Vec2{0, 1}));
  EXPECT_THAT(log, ElementsAre("unscaled"));
  GameClock().SetScale(1);
  Pass(0.2f);
  EXPECT_EQ(object->Position(), (Vec2{1, 1}));
}

}  // namespace
