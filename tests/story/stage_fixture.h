#pragma once

#include "engine/machine/input.h"
#include "engine/ui/label.h"
#include "story/dialogs/dialogs_viewer.h"
#include "tests/game/whole_game.h"
#include "ui/base_ui_controller.h"
#include "ui/pieces/canvas_places.h"

// A dialogue viewer over an idle scene, without the village's script.
class StageTest : public WholeGameTest {
 protected:
  StageTest() {
    EXPECT_TRUE(AdvanceUntil([] { return Flow().IsWindowOpened(FORM_ID::NEW_USER_WINDOW); }));
    Advance(1);
    Flow().GetFormFromID(FORM_ID::NEW_USER_WINDOW)->Get<BaseUIController>()->Hide();
    Advance(0.5f);
    viewer = Place("Prefabs/Story/dialogs/DialogsViewer")->Get<DialogsViewer>();
    viewer->OnEndDialogs = [this](const std::string& name) { ended.push_back(name); };
  }
  ~StageTest() override { TheDevice().minimise = _minimise; }

  static Object* Place(std::string_view path) { return Scenes().Make(path, UICanvas()); }
  void Press(const std::string& key) {
    for (const bool isDown : {true, false}) {
      GameInput().FeedKey(key, isDown);
      Advance(kFrame);
    }
  }

  Ref<DialogsViewer> viewer;
  std::vector<std::string> ended;

 private:
  std::function<void()> _minimise = TheDevice().minimise;
};
