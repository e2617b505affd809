#pragma once

#include <gmock/gmock.h>

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "autoplay/finger.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/engine.h"
#include "engine/machine/input.h"
#include "engine/machine/platform.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/label.h"
#include "game/start_game.h"
#include "tests/app/test_calendar.h"

// The whole game without a display, with a new player in its main menu. An error in the log fails
// the test.
class WholeGameTest : public testing::Test {
 protected:
  using FORM_ID = UIConsts::FORM_ID;
  using SCENE_ID = UIConsts::SCENE_ID;
  static constexpr float kFrame = 0.05f;  // few frames make quick tests

  WholeGameTest() {
    ListenToLog([this](LogLevel level, std::string_view text) {
      if (level == LogLevel::Error) errors.emplace_back(text);
    });
    Catalogue() = {};  // the previous test may have tuned it
    StartGame();
    Advance(4);
  }
  ~WholeGameTest() override {
    EXPECT_THAT(errors, testing::IsEmpty());
    ListenToLog(nullptr);
  }

  void Advance(float seconds) { engine.Advance(seconds, kFrame); }
  // Returns false if `isThere` is still false after that time.
  bool AdvanceUntil(const std::function<bool()>& isThere, float seconds = 20) {
    for (float time = 0; time < seconds && !isThere(); time += kFrame) Advance(kFrame);
    return isThere();
  }

  void EnterScene(SCENE_ID scene) {
    Flow().TransitToScene(scene);
    Advance(6);
  }
  void EnterLevel(int level) {
    Player().CurrentLevelNumber = level;
    EnterScene(SCENE_ID::VAZUR3);
  }

  // Keeps visits to the village from beginning with a dialogue.
  static void KnowTheStory() {
    for (const char* dialogue : {"IntroDialogue", "StoryDialogue-1", "StoryDialogue-2",
                                 "StoryDialogue-3", "Side-quest-1", "StoryDialogue-4"}) {
      Player().SetDialogShowed(dialogue);
    }
  }

  // Touches an object by its name (see `FindShown`), and lets a window slide.
  void Tap(std::string_view names) {
    EXPECT_TRUE(TouchNamed(engine, names)) << names << " can't be touched";
    Advance(0.6f);
  }

  // Down and up before the next frame. "Escape" is the back key.
  static void FeedKey(const std::string& key) {
    for (const bool isDown : {true, false}) GameInput().FeedKey(key, isDown);
  }

  // The text of the first label at or below an object.
  static std::string TextOf(std::string_view names) {
    const Object* shown = FindShown(names);
    return shown ? shown->GetInChildren<Label>()->Text() : "(not shown)";
  }

  static GameFlow& Flow() { return GameManager::Flow(); }
  static bool IsOpen(FORM_ID form) { return Flow().IsWindowOpened(form); }

  std::vector<std::string> errors;
  TestCalendar calendar;
  Engine engine{{.content = CONTENT_FOLDER, .built = BUILT_FOLDER, .headless = true, .seed = 3}};
};
