// What the player decides about a level as a whole: moves or clock, and to leave it.
#include "app/events/event_manager.h"
#include "data/game_data.h"
#include "hud/docks/timer_controller.h"
#include "tests/game/whole_game.h"

namespace {

class LevelChoices : public WholeGameTest {
 protected:
  static constexpr int kLevel = 4;
  LevelChoices() { Player().Tutorials = Player().ShowBonusOffers = false; }

  void WaitForPlay() {
    Advance(1);
    ASSERT_TRUE(AdvanceUntil([] { return !Player().TimeStop && !FindShown("StartLevelAnim"); }));
  }
};

TEST_F(LevelChoices, TheClockRunsOnlyOnceItIsChosen) {
  Player().AlwaysMode = false;
  EnterLevel(kLevel);
  ASSERT_TRUE(IsOpen(FORM_ID::MODE_WINDOW));
  EXPECT_FALSE(Scenes().FindComponent<TimerController>());
  Tap("mode_window/TimedButton");
  WaitForPlay();
  const auto* timer = Scenes().FindComponent<TimerController>();
  ASSERT_TRUE(timer && timer->ShowsClock());
  const float left = timer->SecondsLeft();
  Advance(3);
  EXPECT_NEAR(timer->SecondsLeft(), left - 3, 0.2f);
}

TEST_F(LevelChoices, ATickedModeIsNotAskedForAgain) {
  Player().AlwaysMode = false;
  Player().TimedMode = true;
  EnterLevel(kLevel);
  FeedKey("Escape");
  Advance(1);
  ASSERT_TRUE(IsOpen(FORM_ID::MODE_WINDOW)) << "a level needs a mode";
  Tap("mode_window/Checkbox_ModeSelector");
  Tap("mode_window/MovesButton");
  WaitForPlay();
  EXPECT_TRUE(FindShown("MovesCounter"));

  EnterLevel(kLevel + 1);
  EXPECT_FALSE(IsOpen(FORM_ID::MODE_WINDOW));
  EXPECT_FALSE(Player().TimedMode);
}

// Whatever an abandoned attempt, or a level of an older version, has left behind
TEST_F(LevelChoices, AFreshLevelHasAllItsTimeAndMayBeResumed) {
  Player().TimedMode = Player().TimeEnded = Player().resetLevel = true;
  EnterLevel(kLevel);
  WaitForPlay();
  EXPECT_NEAR(Scenes().FindComponent<TimerController>()->SecondsLeft(), Player().TimeForLevel, 3);
  Flow().TransitToScene(SCENE_ID::MAINMENU);
  Advance(3);
  EnterLevel(kLevel);
  Advance(6);
  EXPECT_FALSE(IsOpen(FORM_ID::CONFIRM_WINDOW));
}

// After the last level, each one has slightly more or less time than its map says.
TEST_F(LevelChoices, TheClockOfASavedLevelIsNeitherCutNorDrawnAgain) {
  Player().TimedMode = true;
  EnterLevel(Catalogue().LevelFilesCount + 1);
  const int whole = Player().TimeForLevel;
  const float bought = 2.0f * static_cast<float>(whole);
  EventManager::OnModeSelect.Call({{"sec", bought}});
  for (int visit = 0; visit < 4; ++visit) {
    Flow().TransitToScene(SCENE_ID::MAINMENU);
    Advance(3);
    EnterScene(SCENE_ID::VAZUR3);
    EXPECT_EQ(Player().TimeForLevel, whole);
    EXPECT_NEAR(Scenes().FindComponent<TimerController>()->SecondsLeft(), bought, 1);
  }
}

TEST_F(LevelChoices, LeavingALevelSavesItAndCostsNoLife) {
  EnterLevel(kLevel);
  WaitForPlay();
  const int lives = Player().Lives;
  Tap("ButtonMenu");
  Advance(1);
  Tap("options_window/ButtonQuit");
  Advance(1);
  Tap("confirm_window/ButtonYes");
  EXPECT_TRUE(AdvanceUntil([] { return Scenes().CurrentScene() == "VillageScene"; }));
  EXPECT_TRUE(Player().IsCurrentLevelSaved());
  EXPECT_EQ(Player().Lives, lives);
}

}  // namespace
