#include "engine/engine.h"

#include <gmock/gmock.h>

#include "engine/input.h"
#include "engine/object.h"
#include "engine/rect_layout.h"
#include "engine/scene_tree.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace {

class Listener : public Component {
 public:
  void Started() override { calls += "S"; }
  void FixedStep() override { ++fixedSteps; }
  void Step(float) override { calls += "s"; }
  void LateStep(float) override { calls += "l"; }
  void PointerClick(const PointerEvent&) override { ++clicks; }
  void BeginDrag(const PointerEvent&) override {}
  void Drag(const PointerEvent& event) override { dragged += event.delta; }
  void Quitting() override { ++quits; }

  std::string calls;
  int fixedSteps = 0, clicks = 0;
  Vec2 dragged;
  static inline int quits = 0;
};

// Several engines after each other, as each test starts its own: nothing of one may reach the next.
TEST(EngineTest, PlaysScriptedTouchesOnItsOwnClock) {
  Listener::quits = 0;
  for (int run = 1; run <= 2; ++run) {
    Engine engine({.width = 400, .height = 200, .headless = true, .seed = 1});
    ASSERT_TRUE(engine.Ok()) << engine.Problem();
    ASSERT_TRUE(Scenes().Roots().empty());

    // A square of 40 pixels around the point (100, 50) from the upper left corner.
    Object* canvas = Scenes().Add("Canvas");
    canvas->AddComponent<Canvas>()->SetReference({400, 200}, 1);
    Object* square = canvas->Add("Square");
    square->MakeRect().SetSize({40, 40});
    square->Rect()->SetAnchoredPosition({-100, 50});
    square->AddComponent<Image>();
    auto* listener = square->AddComponent<Listener>();

    engine.Advance(1 / 30.0f);
    EXPECT_EQ(listener->calls, "Sslsl");
    engine.Advance(1 - 1 / 30.0f);
    EXPECT_EQ(listener->fixedSteps, 50);

    engine.Touch(100, 150);
    EXPECT_EQ(listener->clicks, 0);
    engine.Touch(110, 60);
    EXPECT_EQ(listener->clicks, 1);
    engine.Drag(100, 50, 160, 30);
    EXPECT_EQ(listener->clicks, 1);
    EXPECT_NEAR(listener->dragged.x, 60, 0.01f);
    EXPECT_NEAR(listener->dragged.y, 20, 0.01f);
    EXPECT_EQ(Listener::quits, run - 1);
  }
  EXPECT_EQ(Listener::quits, 2);
}

}  // namespace
