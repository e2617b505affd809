#pragma once

#include <gtest/gtest.h>

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/services.h"
#include "app/start_app.h"
#include "engine/drawing/drawing_components.h"
#include "engine/files/resources.h"
#include "engine/machine/input.h"
#include "engine/machine/platform.h"
#include "engine/ui/controls.h"
#include "tests/app/test_calendar.h"

// The game as players start it, on the shipped content, without drawing.
class GameTest : public testing::Test {
 protected:
  GameTest() {
    AddDrawingComponents(ComponentTypes());
    AddUIComponents(ComponentTypes());
    // Once is enough: reading the pictures takes longer than most tests.
    if (!Resources().Exists("Data/GameFlow")) Resources().Open(CONTENT_FOLDER, BUILT_FOLDER);
    Prefs().SetString("SystemLanguage", "English");
  }
  ~GameTest() override {
    Scenes().Clear();
    GameClock().Clear();
    GameInput().Clear();
    TheServices() = {};
    Prefs().RemoveAll();
    TheDevice() = {};
  }

  // Runs until the first scene after the loading screen.
  void Start() {
    StartApp();
    Advance(5);
  }

  void Advance(float seconds, float frame = 0.01f) {
    for (float time = 0; time < seconds - frame / 2; time += frame) {
      GameClock().BeginFrame(frame);
      Scenes().Advance();
      Resources().FinishLoading();
      Scenes().EndFrame();
    }
  }

  TestCalendar calendar;
};
