#include "engine/ui/debug_gui.h"

#include <gtest/gtest.h>

#include "engine/engine.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"

namespace {

class Panel : public Component {
 public:
  void Step(float) override {
    if (TheDebugGui().Button("Save", Rect{10, 10, 100, 30})) ++presses;
    if (TheDebugGui().RepeatButton("More", Rect{120, 10, 100, 30})) ++heldFrames;
    TheDebugGui().Text("Stands above the tick");
    TheDebugGui().Tick("Fast", isFast);
  }
  int presses = 0, heldFrames = 0;
  bool isFast = false;
};

// A panel over a button that fills the screen.
TEST(DebugGuiTest, TouchesOnThePanelDontReachTheGame) {
  for (int run = 1; run <= 2; ++run) {  // an engine must leave nothing behind for the next one
    Engine engine({.width = 400, .height = 200, .headless = true, .seed = 1});
    Object* canvas = Scenes().Add("Canvas");
    canvas->AddComponent<Canvas>();
    Object* below = canvas->Add("Below");
    below->MakeRect().Stretch();
    below->AddComponent<Image>();
    int clicksBelow = 0;
    below->AddComponent<Button>()->OnClick([&] { ++clicksBelow; });
    auto* panel = canvas->AddComponent<Panel>();
    engine.Advance(0.1f);

    engine.Touch(60, 25);
    EXPECT_EQ(panel->presses, 1);
    engine.Drag(60, 25, 60, 150);  // the finger leaves the button before it is lifted
    EXPECT_EQ(panel->presses, 1);
    EXPECT_EQ(panel->heldFrames, 0);
    engine.Touch(170, 25, 0.5f);
    EXPECT_EQ(panel->heldFrames, 31);  // including the frame in which it goes down
    engine.Touch(76, 112);
    EXPECT_TRUE(panel->isFast);
    EXPECT_EQ(clicksBelow, 0);
    engine.Touch(300, 25);
    EXPECT_EQ(clicksBelow, 1);

    // The panel disappears as soon as no component requests it.
    EXPECT_LT(engine.PixelAt(15, 15).r, 0.9f);
    panel->SetEnabled(false);
    engine.Advance(0.1f);
    EXPECT_EQ(engine.PixelAt(15, 15), Color());
    engine.Touch(60, 25);
    EXPECT_EQ(clicksBelow, 2);
    EXPECT_EQ(panel->presses, 1);
  }
}

}  // namespace
