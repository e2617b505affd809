#include "app/events/event_manager.h"
#include "app/loading/loading_overlay.h"
#include "app/localization/localer.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "engine/ui/controls.h"
#include "hud/docks/level_completion_bar.h"
#include "hud/docks/timer_controller.h"
#include "levelflow/stuck/resurrect_window_ui_controller.h"
#include "story/tips/tips.h"
#include "story/tips/tutorial_fader_creator.h"
#include "story/tips/tutorials.h"
#include "tests/game/whole_game.h"
#include "tests/services/fake_ads.h"
#include "ui/base_ui_controller.h"

using testing::ElementsAre;

namespace {

class LevelWindowsTest : public WholeGameTest {
 protected:
  LevelWindowsTest() {
    Player().Tutorials = false;
    Player().TutorialsShowed = {"Tutorial_65", "Tutorial_69"};
    listener.On(EventManager::OnStartLevelAnimationFinishedEvent, [this] { ++starts; });
  }

  void WaitForBanner(int level) {
    Player().CurrentLevelNumber = level;
    Flow().TransitToScene(SCENE_ID::VAZUR3);
    ASSERT_TRUE(AdvanceUntil([] {
      const Object* banner = FindShown("StartLevelAnim");
      return banner && banner->Get<CanvasGroup>()->Alpha() > 0;
    }));
  }
  void StartLevel(int level) {
    WaitForBanner(level);
    LevelData().doubleResouceTimerData.WindowShowed = true;  // no offer
    ASSERT_TRUE(AdvanceUntil([] { return !FindShown("StartLevelAnim"); }));
  }
  void Open(FORM_ID form, const EventData& request = {}) {
    OpenWindow(form, request);
    Advance(0.6f);
  }
  void WaitForTable() {  // of the finish window, after the cheering
    EXPECT_TRUE(AdvanceUntil([] { return PlaceToPress(FindShown("FinishLevel")).has_value(); }));
  }
  void RunOutOfMoves() {
    LevelData().MoveCount = 0;
    LevelBoard()->SetBoardValue(BoardValueType::BVT_OutOfMoves);
    Advance(0.6f);
  }
  bool ComesTo(SCENE_ID scene) {
    return AdvanceUntil([&] {
      Settings().WaitForSaves();
      return Flow().GetCurrentScene() == scene;
    });
  }
  static float Stock() {
    float sum = 0;
    for (const auto& [kind, amount] : Player().Resources) sum += amount;
    return sum;
  }

  int starts = 0;
  EventListener listener;
};

// ---- The banner

TEST_F(LevelWindowsTest, TheBannerArrivesWhileTheLoadingCardFades) {
  WaitForBanner(4);
  EXPECT_TRUE(Scenes().FindComponent<LoadingOverlay>()->IsShown());
}

TEST_F(LevelWindowsTest, ATouchEndsTheBannerOnceItHasArrived) {
  WaitForBanner(4);
  EXPECT_THAT(TextOf("LevelGoal"), testing::EndsWith(": " + LevelBoard()->BonusGoalText));
  engine.Touch(960, 300);
  Advance(1.5f);
  EXPECT_EQ(starts, 0);
  engine.Touch(960, 300);
  Advance(0.7f);
  EXPECT_EQ(starts, 1);
  EXPECT_FALSE(Player().TimeStop);
  Advance(3);
  EXPECT_EQ(starts, 1);
}

TEST_F(LevelWindowsTest, TheLevelAndItsOfferWaitForTheBannerAndForTheMenu) {
  WaitForBanner(6);
  Advance(2);
  EXPECT_EQ(Player().StartLevelTime, 0);
  Tap("ButtonMenu");
  Advance(3);
  EXPECT_EQ(starts, 0);
  Tap("options_window/ButtonClose");
  EXPECT_EQ(starts, 1);
  EXPECT_TRUE(Flow().IsWindowOpened(FORM_ID::POWER_UP_REFILL_WINDOW));
}

TEST_F(LevelWindowsTest, NothingComesBetweenTheBannerAndTheOffer) {
  WaitForBanner(6);
  const auto isOffered = [] { return IsOpen(FORM_ID::POWER_UP_REFILL_WINDOW); };
  AdvanceUntil([&] { return !Player().TimeStop || isOffered(); });
  EXPECT_TRUE(isOffered());
}

TEST_F(LevelWindowsTest, ALevelWithoutABonusGoalStartsAllTheSame) {
  StartLevel(4);
  LevelBoard()->BonusGoalText = "";
  Scenes().Make("Prefabs/UI/level_flow/StartLevelAnim", Scenes().Find("/UICanvas"));
  Advance(4);
  EXPECT_FALSE(FindShown("BonusGoalContainer"));
  EXPECT_EQ(starts, 1);
  Advance(0.3f);
  EXPECT_EQ(starts, 2);
}

TEST_F(LevelWindowsTest, TheFirstRuneIsAnnouncedAfterAQuestionThatCameFirst) {
  StartLevel(1);
  LevelData().BadgeStatistic = {};
  for (const Cell& cell : LevelBoard()->Cells()) {
    if (cell.HiddenItem == ItemType::None) continue;
    LevelBoard()->SetBoardValue(BoardValueType::BVT_TileGet, 0, 0, cell.BoardPos);
  }
  Advance(1.8f);
  Open(FORM_ID::CONFIRM_WINDOW, {{"type", "confirm_restart"}, {"parameter", ""}});
  Tap("ButtonNo");
  Advance(1);
  EXPECT_EQ(TextOf("confirm_window/CaptionText"), Localer::GetText("rune_found"));
}

// ---- Out of moves

TEST_F(LevelWindowsTest, EachTimeMovesRunOutTheOffersDiffer) {
  const FakeAds ads(FakeAds::Declined);
  StartLevel(4);
  RunOutOfMoves();
  EXPECT_FALSE(FindShown("out_of_time_window/ButtonFinishLvl"));
  Tap("ButtonWatchAd");
  EXPECT_TRUE(Player().TimeStop);
  ads.Set(FakeAds::Rewarded);
  Tap("ButtonWatchAd");
  EXPECT_EQ(LevelData().MoveCount, 60);
  EXPECT_EQ(LevelBoard()->BoardState, GameBoardState::GBS_Normal);
  EXPECT_FALSE(Player().TimeStop);

  RunOutOfMoves();
  EXPECT_FALSE(FindShown("OutOfTime_AD"));
  EXPECT_EQ(TextOf("OutOfTime_Second/ButtonWatchAd/DescriptionText"), "+40 moves");
  EXPECT_EQ(LevelData().OutOfMovesCount, 2);
}

TEST_F(LevelWindowsTest, ALevelThatIsLeftAfterADeclinedAdvertIsStillOutOfTime) {
  const FakeAds ads(FakeAds::Declined);
  Settings().SetTimedMode(true);
  StartLevel(4);
  Player().AlwaysMode = false;
  EventManager::OnModeSelect.Call({{"sec", 4}});
  Advance(5);
  Tap("ButtonWatchAd");
  for (const int visit : {1, 2}) {
    Flow().TransitToScene(SCENE_ID::MAINMENU);
    Advance(3);
    StartLevel(4);
    EXPECT_TRUE(AdvanceUntil([] { return IsOpen(FORM_ID::OUT_OF_TIME_WINDOW); })) << visit;
  }
}

TEST_F(LevelWindowsTest, MovesThatRunOutBehindAnotherWindowAreOfferedAfterIt) {
  StartLevel(4);
  Tap("ButtonMenu");
  LevelData().MoveCount = 0;
  LevelBoard()->SetMustRefresh(RefreshType::RT_Normal);
  ASSERT_TRUE(AdvanceUntil([] { return LevelBoard()->BoardState == GameBoardState::GBS_Failed; }));
  Tap("options_window/ButtonClose");
  EXPECT_TRUE(Flow().IsWindowOpened(FORM_ID::OUT_OF_TIME_WINDOW));
  EXPECT_TRUE(Player().TimeStop);
}

TEST_F(LevelWindowsTest, ALessonWaitsBehindAWindow) {
  StartLevel(4);
  Player().Tutorials = true;
  Tap("ButtonMenu");
  Tutorials::Instance()->CreateFader({FindShown("ButtonMenu")}, 0.5f);
  Tutorials::Instance()->CurrentFader->Show();
  ShowTip(TutorialConsts::TUTORIAL_4);  // which closes automatically after a while
  Advance(10);
  const auto alpha = [] { return FindShown("Tutorial_4")->Get<CanvasGroup>()->Alpha(); };
  EXPECT_EQ(alpha(), 0);
  Tap("options_window/ButtonClose");
  Advance(1);
  EXPECT_FALSE(Flow().IsSomeWindow());
  EXPECT_TRUE(HasTutorialFader());
  EXPECT_EQ(alpha(), 1);
}

TEST_F(LevelWindowsTest, EachCardOfALevelStopsItsClock) {
  Settings().SetTimedMode(true);
  const std::pair<int, const char*> cards[] = {
      {3, "RivevaruPopup"}, {4, "Tutorial_52"}, {7, "GlowCellsTutor"}};
  for (const auto& [level, card] : cards) {
    SCOPED_TRACE(card);
    StartLevel(level);
    Player().Tutorials = true;
    const auto* clock = Scenes().FindComponent<TimerController>();
    if (level == 4) Scenes().FindComponent<LevelCompletionBar>()->ShowForce();
    ASSERT_TRUE(AdvanceUntil([card] { return FindShown(card); }));
    const float left = clock->SecondsLeft();
    Advance(5);
    EXPECT_EQ(clock->SecondsLeft(), left);
    level == 4 ? Tap("ButtonFinishLvl") : engine.Touch(960, 540);
    Advance(2);
    EXPECT_FALSE(FindShown(card));
    EXPECT_EQ(clock->SecondsLeft() < left, level != 4) << "level 4 has opened a window";
    Player().Tutorials = false;
  }
  Player().ClearSavedLevel();
  StartLevel(3);
  Advance(2);
  EXPECT_FALSE(FindShown("RivevaruPopup")) << "it is shown only once";
}

TEST_F(LevelWindowsTest, TooFewGemsLeadToTheShop) {
  StartLevel(4);
  Player().Gem = 14;
  RunOutOfMoves();
  std::string from;
  listener.On(EventManager::OnOpenFormNeededEvent, [&](const EventData& request) {
    if (request.Get<FORM_ID>("form") == FORM_ID::SHOP)
      from = request.Get<std::string>("fromScreen");
  });
  Tap("ButtonRessurect");
  EXPECT_EQ(from, "outoftime");
  EXPECT_EQ(Player().Gem, 14);
  EXPECT_EQ(LevelData().MoveCount, 0);
}

TEST_F(LevelWindowsTest, ARetryCostsNothingAndTakesNoLateAdvert) {
  const FakeAds ads(FakeAds::Rewarded);
  StartLevel(4);
  Player().EyeBallMapOpened = LevelData().doubleResouceTimerData.timeAndMovesFreezed = true;
  const int freezers = Player().FreezePowerupCount;
  RunOutOfMoves();
  Object& window = *Flow().GetFormFromID(FORM_ID::OUT_OF_TIME_WINDOW);
  window.Send("ButtonWatchAdOnClick");
  window.Send("ButtonRetryOnClick");
  Flow().GetFormFromID(FORM_ID::CONFIRM_WINDOW)->Send("ButtonYesOnClick");
  window.Send("ButtonQuitOnClick");
  ASSERT_TRUE(AdvanceUntil([this] {
    Settings().WaitForSaves();
    return starts == 2;
  }));
  EXPECT_EQ(Player().CurrentLevelNumber, 4);
  EXPECT_EQ(Player().Lives, Consts::MAX_LIVES_COUNT);
  EXPECT_EQ(Player().RestartCounter, 1);
  EXPECT_EQ(Player().Resurrections, 0);
  EXPECT_EQ(LevelData().MoveCount, LevelData().MovesLimit);
  EXPECT_TRUE(Player().EyeBallMapOpened) << "the runes are where they were";
  EXPECT_EQ(Player().FreezePowerupCount, freezers + 1);
}

TEST_F(LevelWindowsTest, OutOfMovesWithAllRunesIsAWinThatMayBeGivenUpAndFinishesOnce) {
  StartLevel(4);
  Player().ChronicleRunesOnlvl.assign(static_cast<std::size_t>(Player().TotalRunesOnLevel), 1);
  RunOutOfMoves();
  EXPECT_EQ(TextOf("out_of_time_window/WindowTitle"), "All runes found!");
  for (const char* button : {"ButtonRetry", "ButtonQuit"}) {
    Tap(fmt::format("out_of_time_window/{}", button));
    Tap("confirm_window/ButtonNo");
  }
  Tap("out_of_time_window/ButtonFinishLvl");
  Flow().GetFormFromID(FORM_ID::OUT_OF_TIME_WINDOW)->Send("ButtonFinishLvlOnClick");
  WaitForTable();
  Tap("FinishLevel");
  Tap("FinishLevel");
  EXPECT_TRUE(ComesTo(SCENE_ID::VILLAGE));
  EXPECT_EQ(Player().CurrentLevelNumber, 5);
}

TEST_F(LevelWindowsTest, WithAFullDiskTheOutOfMovesWindowRespondsAgainAfterARetry) {
  StartLevel(4);
  RunOutOfMoves();
  Prefs().Open("/dev/null/preferences");
  Tap("out_of_time_window/ButtonRetry");
  Tap("confirm_window/ButtonYes");
  Settings().WaitForSaves();
  Advance(1);
  Tap("out_of_time_window/ButtonQuit");
  Tap("confirm_window/ButtonNo");
  EXPECT_TRUE(IsOpen(FORM_ID::OUT_OF_TIME_WINDOW));
  Player().EyeBallMapOpened = true;
  Tap("out_of_time_window/ButtonQuit");
  Tap("confirm_window/ButtonYes");
  EXPECT_TRUE(ComesTo(SCENE_ID::VILLAGE));
  EXPECT_TRUE(Player().EyeBallMapOpened) << "it was paid for";
  EXPECT_EQ(starts, 1);
  EXPECT_FALSE(errors.empty());
  errors.clear();
}

// ---- The win

TEST_F(LevelWindowsTest, TheQuestionListsOnlyWhatTheLevelHas) {
  StartLevel(4);
  LevelData().BadgeStatistic = {.ResourceVeinsTotal = 2, .ClearedCrates = 1, .TotalCrates = 5};
  Open(FORM_ID::PRE_FINISH_LEVEL_WINDOW);
  EXPECT_FALSE(FindShown("TilesCleared"));
  EXPECT_EQ(TextOf("CratesAmount"), "1/5");
  EXPECT_EQ(TextOf("pre_finishlevel_window/MovesCounter"), std::to_string(LevelData().MoveCount));
  std::vector<float> heights;
  for (const char* row : {"CratesAmountText", "ResourceVeins", "ExploredMap", "BonusGoal"}) {
    heights.push_back(FindShown(std::string("PreFinishLevelPopUp/") + row)->Position().y);
  }
  EXPECT_THAT(heights, ElementsAre(45, 15, -15, -45));
  EXPECT_TRUE(Player().TimeStop);
  Tap("KeepPlayingButton");
  EXPECT_FALSE(Player().TimeStop);
}

TEST_F(LevelWindowsTest, AWinningCascadeClosesTheQuestionAndCountsToItsEnd) {
  for (const float asked : {0.1f, 1.0f}) {  // while it slides in, and once it is open
    StartLevel(4);
    Flow().ShowPreFinishWindow();
    Advance(asked);
    Flow().ShowFinishWindow();
    Advance(0.1f);
    LevelBoard()->SetBoardValue(BoardValueType::BVT_ReceiveResource, int(ResourceType::Wood), 7);
    Advance(1);
    EXPECT_FALSE(FindShown("pre_finishlevel_window")) << asked;
    WaitForTable();
    Tap("FinishLevel");
    EXPECT_EQ(TextOf("finishlevel_window/WoodCounter"), "7");
  }
}

TEST_F(LevelWindowsTest, AWinCoversTheCardThatOnlyTheBottleCloses) {
  StartLevel(6);
  GameManager::Instance()->ShowTutorial("9", false);
  Advance(0.6f);
  ASSERT_TRUE(IsOpen(FORM_ID::TUTOR));
  Flow().ShowFinishWindow();
  WaitForTable();
}

TEST_F(LevelWindowsTest, AWinAndItsBonusCountOnceWhateverThePlayerDoes) {
  const FakeAds ads(FakeAds::Declined, true);
  StartLevel(5);
  LevelBoard()->SetBoardValue(BoardValueType::BVT_ReceiveResource, int(ResourceType::Wood), 40);
  LevelData().BadgeStatistic.BonusGoal = true;
  Open(FORM_ID::PRE_FINISH_LEVEL_WINDOW);
  Tap("FinishLevelButton");
  EXPECT_TRUE(Player().WinLevel);  // before the last button
  Scenes().FocusChanged(false);
  Advance(0.1f);
  Scenes().FocusChanged(true);

  EXPECT_FALSE(FindShown("FinishLevel"));
  engine.Touch(960, 300);  // ends the cheering
  Advance(0.6f);
  Tap("FinishLevel");  // ends the counting
  EXPECT_EQ(TextOf("finishlevel_window/WoodCounter"), "40");
  const int bonus = std::stoi(TextOf("BonusRewardNote"));
  Tap("FinishLevel");
  ASSERT_TRUE(ComesTo(SCENE_ID::VILLAGE));
  EXPECT_EQ(Stock(), 40 + bonus);
  EXPECT_EQ(Player().CurrentLevelNumber, 6);
  EXPECT_EQ(Player().LevelsCompleted, 1);
  EXPECT_EQ(Player().NextSurvwayPopup, 1);
  EXPECT_EQ(ads.Shown(), 1);
}

TEST_F(LevelWindowsTest, WithAFullDiskTheWayHomeIsOpenAndThePlayerIsTold) {
  StartLevel(5);
  Flow().ShowFinishWindow();
  WaitForTable();
  Tap("FinishLevel");
  Prefs().Open("/dev/null/preferences");
  Tap("FinishLevel");
  EXPECT_TRUE(ComesTo(SCENE_ID::VILLAGE));
  EXPECT_EQ(TextOf("Notice"), Localer::GetText("Save.Impossible"));
  EXPECT_FALSE(errors.empty());
  errors.clear();
}

TEST_F(LevelWindowsTest, TheFirstWinCountsOnlyTakingsAndTheMap) {
  const FakeAds ads(FakeAds::Declined, true);
  StartLevel(1);
  LevelData().BadgeStatistic.BonusGoal = true;
  Flow().ShowFinishWindow();
  Advance(5.5f);
  EXPECT_FALSE(FindShown("TreasureText"));
  EXPECT_EQ(FindShown("MapExploredCount")->Position(), (Vec2{160, -50}));
  EXPECT_EQ(TextOf("MapExploredCount"), fmt::format("{}%", LevelData().BadgeStatistic.MapExplored));
  EXPECT_EQ(TextOf("CharacterImage"), Localer::GetText("FW_Monolog_1"));
  Tap("FinishLevel");
  EXPECT_TRUE(ComesTo(SCENE_ID::VILLAGE));
  EXPECT_EQ(Stock(), 0);
  EXPECT_EQ(ads.Shown(), 0);
}

// ---- The windows of the testers' list

class ListedWindowsTest : public LevelWindowsTest {
 protected:
  ListedWindowsTest() { EnterScene(SCENE_ID::DEBUG_LEVELLIST); }
};

TEST_F(ListedWindowsTest, GivingUpASavedLevelCostsALife) {
  Open(FORM_ID::PLAY_WINDOW, {{"play", true}});
  EXPECT_EQ(Player().CurrentLevelNumber, 1);  // none was offered yet

  Player().SavedLevel = 7;
  Player().Lives = 3;
  Open(FORM_ID::PLAY_WINDOW, {{"level", 9}});
  Tap("PlayWindowPlayButton");
  Tap("ButtonNo");
  EXPECT_EQ(TextOf("play_window/LevelText"), "Level 9");
  Tap("PlayWindowPlayButton");
  Tap("ButtonYes");
  EXPECT_TRUE(ComesTo(SCENE_ID::VAZUR3));
  EXPECT_EQ(Player().Lives, 2);
  EXPECT_EQ(Player().CurrentLevelNumber, 9);
}

TEST_F(ListedWindowsTest, EveryThirdLevelComesAfterAnAdvertAndTheOfferToRemoveThem) {
  const FakeAds ads(FakeAds::Declined, true);
  Player().CurrentLevelNumber = 6;
  Open(FORM_ID::PLAY_WINDOW, {{"level", 2}});
  Tap("PlayWindowPlayButton");
  EXPECT_EQ(ads.Shown(), 1);
  EXPECT_EQ(Player().CurrentLevelNumber, 6);
  Tap("remove_ads_window/ButtonClose");
  EXPECT_TRUE(ComesTo(SCENE_ID::VAZUR3));
  EXPECT_EQ(Player().CurrentLevelNumber, 2);
}

TEST_F(ListedWindowsTest, WithoutLivesOnlyTheSavedLevelCanBePlayed) {
  Player().Lives = 0;
  Player().MapPointsData["1"].Stars = 2;
  for (const auto& [saved, caption] : {std::pair(-1, "Play"), std::pair(1, "Resume")}) {
    Player().SavedLevel = saved;
    Tap("Debug_Play");
    EXPECT_EQ(TextOf("PlayWindowPlayButton"), caption);
    EXPECT_EQ(FindShown("PlayWindowPlayButton")->Get<Button>()->CanBeUsed(), saved == 1);
    EXPECT_THAT(
        TextOf("PlayWindowBubble_3"),
        testing::StartsWith(std::to_string(Settings().LevelsInfo[1].Scores.StarPointsNeeded[2])));
    Tap("StatisticWindowCloseButton");
  }
}

TEST_F(ListedWindowsTest, AChallengeIsOfferedRestartedAndLeft) {
  int restarts = 0;
  listener.On(EventManager::OnQuickRestartLevelPressed, [&] { ++restarts; });
  Tap("Debug_Challenge");
  Tap("PlayWindowPlayButton");
  ASSERT_TRUE(ComesTo(SCENE_ID::VAZUR3_CHALLANGE));
  Advance(5);
  Tap("RestartCLButton");
  TouchNamed(engine, "RestartCLButton");
  EXPECT_EQ(restarts, 1);

  LevelData().FewestMoves = 20;
  LevelData().MovesUsed = 25;
  EventManager::OnEventToZarurozDialog.Call({{"command", "update"}});
  EXPECT_EQ(TextOf("MovesText"), "Moves left: 0");

  Open(FORM_ID::NOMOVE_WINDOW);
  Tap("NoMoveRetryButton");
  EXPECT_EQ(restarts, 2);
  Open(FORM_ID::NOMOVE_WINDOW);
  Tap("NoMoveExitButton");
  EXPECT_TRUE(Player().LastLevelWinTrigger);
  EXPECT_TRUE(ComesTo(SCENE_ID::VILLAGE));
}

TEST_F(ListedWindowsTest, BootsAreRequestedEvenWithoutTheGemsForThem) {
  EventData told;
  listener.On(EventManager::OnEventFromResurrectWindowEvent,
              [&](const EventData& data) { told = data; });
  Player().PowerUpsState[PowerUpType::Boots] = 1;
  Player().PowerUpCounter[PowerUpType::Boots] = Player().Gem = Player().Lives = 0;
  Tap("Debug_Resurrect");
  EXPECT_FALSE(FindShown("RetryButton")->Get<Button>()->CanBeUsed());
  Tap("BuyResurrectButton");
  EXPECT_EQ(told.Get<std::string>("command"), "buyresurrect");
  EXPECT_TRUE(told.Has("resurrect_patch"));
}

TEST_F(ListedWindowsTest, ACaveIsShownButNotEntered) {
  Tap("Debug_Cave");
  Tap("PlayWindowPlayButton");
  EXPECT_TRUE(IsOpen(FORM_ID::SPECIAL_PLAY_WINDOW));
  Tap("StatisticWindowCloseButton");
  EXPECT_FALSE(Flow().IsSomeWindow());
}

TEST_F(LevelWindowsTest, UsingALifeResetsTheLevelsFinds) {
  StartLevel(4);
  BadgeStatistic& goals = LevelData().BadgeStatistic;
  goals.ClearedCrates = LevelData().Scores.StarPoints = 5;
  Player().Lives = 3;
  ResurrectWindowUIController::UseLife();
  EXPECT_EQ(Player().Lives, 2);
  EXPECT_EQ(goals.ClearedCrates, 0);
  EXPECT_EQ(LevelData().Scores.StarPoints, 0);
}

TEST_F(ListedWindowsTest, RemainingMovesCarryThePlayerUpTheRanking) {
  listener.On(EventManager::OnAddScorePoints, [](const EventData& data) {
    LevelData().Scores.StarPoints += data.Get<int>("points");  // as the score's dock does
  });
  Tap("Debug_Result");
  ASSERT_TRUE(AdvanceUntil([] { return TextOf("MovesLeftCountText") != "24"; }));
  EXPECT_FALSE(FindShown("ButtonYes"));
  engine.Touch(100, 900);  // skips the rest
  Advance(0.1f);
  EXPECT_EQ(Player().MapPointsData["1"].MaxPoints, 1200 + 24 * 20);
  Advance(2);
  EXPECT_EQ(TextOf("LeaderBoardList/Item_1/NameText"), Player().Name);
  EXPECT_TRUE(FindShown("Star_1") && !FindShown("Star_2"));
  EXPECT_TRUE(Player().WinLevel);
  Tap("ButtonYes");
  EXPECT_TRUE(ComesTo(SCENE_ID::VILLAGE));
}

TEST_F(ListedWindowsTest, AChallengePaysItsTokenOnlyTheFirstTime) {
  for (const bool hadBadge : {false, true}) {
    Player().MapPointsData["1"].Badge = hadBadge;
    Tap("Debug_ChallengeResult");
    EXPECT_EQ(Player().SlotTokens, 1);
    EnterScene(SCENE_ID::DEBUG_LEVELLIST);
  }
}

TEST_F(ListedWindowsTest, ACaveIsLeftOnlyWhenItsGemsAreSaved) {
  const int gems = Player().Gem;
  Player().Badges = 3;
  Tap("Debug_CaveResult");
  Tap("ButtonYes");
  Advance(1);
  Settings().WaitForSaves();
  Advance(0.1f);
  EXPECT_EQ(Flow().GetCurrentScene(), SCENE_ID::DEBUG_LEVELLIST);
  EXPECT_EQ(Player().Gem, gems + 5);
  Tap("ButtonYes");
  EXPECT_TRUE(ComesTo(SCENE_ID::VILLAGE));
}

TEST_F(ListedWindowsTest, TheGoalsCheckMarkTurnsIntoAButton) {
  Tap("Debug_GoalReached");
  EXPECT_FALSE(FindShown("FinishButton"));
  Advance(4.5f);
  EXPECT_TRUE(FindShown("FinishButton") && !FindShown("PopupCheck"));
}

}  // namespace
