#include "app/events/event_manager.h"
#include "board/camera/panels.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "data/game_data.h"
#include "data/lives.h"
#include "engine/drawing/drawable.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/pointer.h"
#include "hud/docks/gems_dock.h"
#include "hud/docks/level_completion_bar.h"
#include "hud/docks/sequence_dock.h"
#include "hud/docks/timer_controller.h"
#include "hud/finds_display.h"
#include "hud/overview/map_picture.h"
#include "hud/overview/super_map.h"
#include "hud/widgets/bag_opener.h"
#include "story/tips/spotlight.h"
#include "story/tips/tips.h"
#include "tests/game/whole_game.h"
#include "tests/services/fake_ads.h"
#include "ui/base_ui_controller.h"
#include "ui/pieces/canvas_places.h"
#include "ui/ui_button.h"

namespace {

class HudTest : public WholeGameTest {
 protected:
  HudTest() { Player().Tutorials = false; }

  void StartLevel(int level) {
    Player().CurrentLevelNumber = level;
    Flow().TransitToScene(SCENE_ID::VAZUR3);
    PassBanner();
  }
  void PassBanner() {
    ASSERT_TRUE(AdvanceUntil([] { return FindShown("StartLevelAnim"); }));
    LevelData().doubleResouceTimerData.WindowShowed = true;  // no offer
    ASSERT_TRUE(AdvanceUntil([] { return !FindShown("StartLevelAnim"); }));
    Advance(1.2f);
  }
  void TouchAt(Vec2 screen) { engine.Touch(screen.x, TheDevice().ScreenSize().y - screen.y); }

  template <class T>
  static T& The() {
    return *Scenes().FindComponent<T>();
  }

  EventListener listener;
};

TEST_F(HudTest, AChosenClockPausesFreezesIsSavedAndRunsOut) {
  Player().AlwaysMode = false;
  EnterLevel(4);
  EXPECT_TRUE(Player().TimeStop);
  EXPECT_FALSE(FindShown("Timer"));
  Tap("TimedButton");
  PassBanner();
  const auto passed = [this] {
    const float before = The<TimerController>().SecondsLeft();
    Advance(1);
    return before - The<TimerController>().SecondsLeft();
  };
  EXPECT_NEAR(passed(), 1, 0.1);
  EventManager::OnDoubleResourceEvent.Call({{"timer", true}});
  EXPECT_EQ(passed(), 0);
  EventManager::OnDoubleResourceEvent.Call({{"endforzeneffect", true}});
  Tap("ButtonMenu");
  EXPECT_EQ(passed(), 0);
  Tap("options_window/ButtonClose");

  EventManager::OnModeSelect.Call({{"sec", 103}});
  Advance(3);
  Flow().TransitToScene(SCENE_ID::MAINMENU);
  Advance(3);
  StartLevel(4);  // without asking for the mode
  EXPECT_NEAR(The<TimerController>().SecondsLeft(), 98, 3);

  Player().Tutorials = true;
  Spotlight lesson;
  lesson.Take({}, {FindShown("ButtonMenu")});
  Advance(0.1f);
  EXPECT_EQ(passed(), 0) << "the player can't play";
  lesson.Release();
  Player().Tutorials = false;

  EventManager::OnModeSelect.Call({{"sec", 0.3f}});
  Advance(0.2f);
  LevelBoard()->MatchOnCheat();
  ASSERT_TRUE(AdvanceUntil([] { return Player().TimeEnded; }));
  EXPECT_GT(LevelBoard()->FallCount, 0);
  EXPECT_FALSE(LevelBoard()->HasMoves());
  ASSERT_TRUE(AdvanceUntil([] { return IsOpen(FORM_ID::OUT_OF_TIME_WINDOW); }));
  EXPECT_EQ(LevelBoard()->FallCount, 0) << "cascades in progress still count";
  Player().Gem = 100;
  Tap("ButtonRessurect");
  EXPECT_TRUE(AdvanceUntil([] { return LevelBoard()->IsAtRest(); })) << "the board continues";
  EXPECT_TRUE(LevelBoard()->HasMoves());
}

TEST_F(HudTest, TheDocksFollowTheBoardAndComeBackWithASavedLevel) {
  Player().Resources[ResourceType::Wood] = 100;
  StartLevel(6);
  const int moves = LevelData().MoveCount, points = LevelData().Scores.StarPointsNeeded[0];
  LevelBoard()->UseMove();
  LevelBoard()->SetBoardValue(BoardValueType::BVT_ReceiveResource, int(ResourceType::Wood), 40);
  LevelBoard()->AddScorePoints(*LevelBoard()->GetCell(LevelBoard()->CenterPos()), points);
  EventManager::OnChronicleRuneCollectEvent.Call({{"itemName", "CronicleRune4"}});
  Advance(2);
  for (const bool isResumed : {false, true}) {
    SCOPED_TRACE(isResumed);
    EXPECT_EQ(TextOf("MovesCounter"), std::to_string(moves - 1));
    EXPECT_EQ(TextOf("WoodCount"), "140");
    EXPECT_EQ(TextOf("PointsText"), std::to_string(points));
    EXPECT_EQ(LevelData().Scores.Stars, 1);
    EXPECT_TRUE(FindShown("SPP_0/Star"));
    EXPECT_FALSE(FindShown("SPP_1/Star"));
    EXPECT_EQ(FindShown("RuneSlot1/Image")->Get<Image>()->GetSprite()->Name(), "CronicleRune4");
    if (isResumed) break;
    Flow().TransitToScene(SCENE_ID::MAINMENU);
    Advance(3);
    StartLevel(6);
  }

  LevelData().MoveCount = 0;
  EventManager::OnChangeMovesEvent.Call();
  Advance(0.2f);
  EXPECT_FALSE(Player().TimeEnded);  // the counter is still running
  EXPECT_TRUE(AdvanceUntil([] { return Player().TimeEnded; }, 3));
}

TEST_F(HudTest, AResumedLevelKeepsItsSequencesAndExplainsResources) {
  StartLevel(4);
  while (const int chip = The<SequenceDock>().Sequence().Expected()) {
    EventManager::OnMatchSwapEvent.Call({{"typeA", chip}, {"typeB", -1}});
  }
  Advance(1.6f);
  const int chip = The<SequenceDock>().Sequence().Expected();
  EventManager::OnMatchSwapEvent.Call({{"typeA", chip}, {"typeB", -1}});
  const std::vector<int> begun = The<SequenceDock>().Sequence().Colours;
  Player().ChronicleRunesOnlvl = {1};
  Flow().TransitToScene(SCENE_ID::MAINMENU);
  Advance(2);
  StartLevel(4);
  EXPECT_EQ(The<SequenceDock>().Sequence().Completed, 1);
  EXPECT_EQ(The<SequenceDock>().Sequence().Colours, begun);
  EXPECT_EQ(The<SequenceDock>().Sequence().LitCount, 1);
  EXPECT_TRUE(FindShown("SlotLightPrefab(Clone)/Light_On"));

  Player().Tutorials = true;
  for (int move = 0; move < 5; ++move) EventManager::OnMatchSwapEvent.Call();
  EXPECT_TRUE(IsTipShowing("Tutorial_6"));
}

TEST_F(HudTest, ASequencePaysAndAFindIsNamedAndOpensTheBag) {
  StartLevel(4);
  std::vector<std::string> goals;
  listener.On(EventManager::OnBonusGoalAchieved,
              [&](const EventData& data) { goals.push_back(data.Get<std::string>("type")); });
  EventManager::OnSendBonusGoal.Call({{"sequences", "sequences"}, {"count", 2}});
  for (const int column : {1, 2}) {
    EXPECT_THAT(goals, testing::IsEmpty());
    while (const int chip = The<SequenceDock>().Sequence().Expected()) {
      EventManager::OnMatchSwapEvent.Call({{"typeA", chip}, {"typeB", -1}});
    }
    Advance(1.6f);
    EXPECT_EQ(Player().SequencesCompleted, column);
  }
  EXPECT_THAT(goals, testing::ElementsAre("sequences"));
  float paid = 0;
  for (const auto& kind : Player().SavedActiveLevelData.BoardData.CollectedResources)
    paid += kind.second;
  EXPECT_THAT(paid, testing::AllOf(testing::Ge(30), testing::Le(50)));

  EXPECT_EQ(CaptionOfFind("CronicleRune3", 1), "Chronicle Rune");
  EXPECT_EQ(CaptionOfFind("Insta_bomb", 1), "Instant charge");
  for (const EnumName& item : NamesOf(ItemType{})) {
    const std::string name(item.name);
    if (name == "None" || name.starts_with("deprecated")) continue;
    EXPECT_THAT(CaptionOfFind(name, 1), testing::Not(testing::HasSubstr("#")));
  }
  EventManager::OnItemCollectedShowAnimaion.Call({{"item", ItemType::Gem}, {"count", 3}});
  // Only a find whose tip shows waits for it.
  EventManager::OnItemCollectedShowAnimaion.Call({{"item", ItemType::fish}, {"tutor22", true}});
  Player().Tutorials = true;
  Player().RemoveTutorialFromShowed("Tutorial_22");
  EventManager::OnItemCollectedShowAnimaion.Call(
      {{"item", ItemType::Insta_bomb}, {"tutor22", true}});
  EXPECT_THAT(TextOf("FloatingIcon_Gem"), testing::StrCaseEq("3 gems"));
  EventManager::OnNeedAddItemToBagEvent.Call({{"time", 3}});
  EventManager::OnNeedAddItemToBagEvent.Call({{"time", 2}});
  Advance(3);
  EXPECT_EQ(The<BagOpener>().State(), BagOpener::BagState::Opened);
  EXPECT_FALSE(FindShown("FloatingIcon_Gem") || FindShown("FloatingIcon_fish"));
  EXPECT_TRUE(FindShown("FloatingIcon_Insta_bomb/_iconTreasure"));
  EventManager::OnNeedTutor22Event.Call();
  Advance(0.6f);
  EXPECT_EQ(The<BagOpener>().State(), BagOpener::BagState::Closed);
  EXPECT_FALSE(FindShown("FloatingIcon_Insta_bomb"));
}

TEST_F(HudTest, TheCompletionBarComesWithTheLastRuneAndEndsACompleteLevel) {
  StartLevel(6);
  EXPECT_FALSE(PlaceToTouch(*FindShown("ButtonFinishLvl")));
  BadgeStatistic& goals = LevelData().BadgeStatistic;
  goals.ItemsInStonesCollected = goals.ItemsInStonesTotal;
  EventManager::OnShowLevelCompletionBar.Call();
  Advance(3.2f);
  EXPECT_EQ(TextOf("Percent"), std::to_string(int(Player().GetBadgePoints())) + "%");
  Tap("ButtonFinishLvl");
  EXPECT_TRUE(IsOpen(FORM_ID::PRE_FINISH_LEVEL_WINDOW));
  Tap("KeepPlayingButton");
  EventManager::OnGetTileAction.Call();
  EXPECT_FALSE(Player().IsLevelFinished);

  goals = {
      .ItemsInStonesTotal = 1, .ItemsInStonesCollected = 1, .MapExplored = 100, .BonusGoal = true};
  LevelData().visibleCellsOnMap = 100000;
  EventManager::OnBonusGoalShowAnim.Call();
  Advance(1.8f);
  EXPECT_FALSE(Player().IsLevelFinished);  // the banner must be readable first
  Advance(0.4f);
  EXPECT_TRUE(IsOpen(FORM_ID::FINISHLEVEL_WINDOW));
  EXPECT_FALSE(The<LevelCompletionBar>().IsShown());
}

TEST_F(HudTest, TheDialsTipExplainsMovesOrTime) {
  for (const auto& [isTimed, tip] : {std::pair(false, "Tutorial_7_4"), {true, "Tutorial_7_3"}}) {
    Player().TimedMode = isTimed;
    StartLevel(4);
    Player().Tutorials = true;
    The<TimerController>().ShowMeterTutorial();
    Advance(0.5f);
    EXPECT_TRUE(IsTipShowing(tip));
    Player().Tutorials = false;
    EnterScene(SCENE_ID::MAINMENU);
  }
}

TEST_F(HudTest, TheClockIsPausedWhileAnyWindowIsOpen) {
  Player().TimedMode = Player().AlwaysMode = true;
  StartLevel(4);
  const float left = The<TimerController>().SecondsLeft();
  for (const char* button : {"ButtonMenu", "ButtonHelp", "help/ButtonOk"}) {
    Tap(button);
    Advance(5);
  }
  Tap("options_window/ButtonClose");
  Tap("AvatarDock");
  Advance(5);
  ASSERT_TRUE(IsOpen(FORM_ID::LEADERBOARD));
  EXPECT_NEAR(The<TimerController>().SecondsLeft(), left, 2);
}

TEST_F(HudTest, TheCompletionBarWaitsForTheBannerOfAResumedLevel) {
  StartLevel(4);
  BadgeStatistic& goals = LevelData().BadgeStatistic;
  goals.ItemsInStonesCollected = goals.ItemsInStonesTotal;
  Flow().TransitToScene(SCENE_ID::MAINMENU);
  Advance(5);
  Flow().TransitToScene(SCENE_ID::VAZUR3);
  ASSERT_TRUE(AdvanceUntil([] { return FindShown("StartLevelAnim"); }));
  Advance(2);
  EXPECT_FALSE(The<LevelCompletionBar>().IsShown());
  PassBanner();
  EXPECT_TRUE(The<LevelCompletionBar>().IsShown());
}

TEST_F(HudTest, TheEnlargedMapIsAboveTheDialAndLeavesTheEyeFree) {
  StartLevel(8);
  SuperMap& map = The<SuperMap>();
  map.PointerEnter({});
  Advance(0.3f);
  const Object& object = map.GetObject();
  EXPECT_EQ(object.Parent()->Children().back().get(), &object);
  constexpr float kMapMargin = 8, kEyeRadius = 41;  // of their pictures
  const float right = ObjectToScreen({object.Rect()->Local().Right() - kMapMargin, 0}, object).x;
  EXPECT_GT(ObjectToScreen({-kEyeRadius, 0}, *FindShown("EyeBall")).x, right);
}

// Moves that nobody can reach would prevent a new deal.
TEST_F(HudTest, ThePanelsLeaveFreeWhatCountsAsInReach) {
  StartLevel(8);
  for (const int width : {1440, 1920, 2340}) {
    engine.Resize(width, 1080);
    Advance(0.1f);
    const Vec2 screen = TheDevice().ScreenSize();
    for (Vec2 at; at.x < screen.x; at.x += 10) {
      for (at.y = 0; at.y < screen.y; at.y += 2) {
        if (!IsClearOfPanels(at, screen)) continue;
        const PointerHit hit = FindUnderPointer(at);
        ASSERT_FALSE(hit.onCanvas) << hit.object->Name() << " at " << at.x << " " << at.y;
      }
    }
  }
}

TEST_F(HudTest, PlantsAtTheEdgeFadeBehindADock) {
  StartLevel(1);
  const auto count = [](float alpha) {
    return std::ranges::count_if(Scenes().Find("/Board")->Children(), [alpha](const auto& picture) {
      const auto* sprite = picture->IsActive() ? picture->template Get<SpriteRenderer>() : nullptr;
      return sprite && sprite->SortingLayer() == "Edges_embelishments" && sprite->Tint().a == alpha;
    });
  };
  const auto shown = count(1), hidden = count(0);
  EXPECT_GT(shown, 0);
  EXPECT_GT(hidden, 0);
  FindShown("ScoreDock")->SetActive(false);
  Advance(0.5f);
  EXPECT_EQ(count(1), shown + hidden);
}

TEST_F(HudTest, ATapOnTheOverviewJumpsOnceItIsConfirmed) {
  StartLevel(8);
  int refusals = 0, jumps = 0;
  listener.On(EventManager::OnCantActivateMapJump, [&] { ++refusals; });
  listener.On(EventManager::OnMapMoveEvent, [&] { ++jumps; });
  const BoardPos target = LevelBoard()->CenterPos() + BoardPos{0, -16};
  const auto place = [&] {
    const Object& map = *FindShown("super_map_window/AImage");
    return ObjectToScreen(map.Get<MapPicture>()->PlaceOf(target), map);
  };
  Player().Sunburst = true;
  Tap("Map");
  EXPECT_TRUE(Player().TimeStop);
  engine.Drag(1200, 500, 1100, 600, 0.2f);  // however quick, it isn't a tap
  Tap("ButtonZoomIn");
  Advance(0.5f);
  TouchAt(place());
  Advance(0.6f);
  EXPECT_TRUE(Player().TimeStop);
  Tap("confirm_window/ButtonNo");
  EXPECT_EQ(jumps, 0);
  EXPECT_FALSE(Player().TimeStop);

  Tap("Map");
  TouchAt(place());
  Advance(0.6f);
  Tap("confirm_window/ButtonYes");
  Advance(2.5f);
  EXPECT_EQ(jumps, 1);
  EXPECT_EQ(LevelData().JumpUsed, 1);
  EXPECT_LT(LevelBoard()->CenterPos().DistanceTo(target), 4.5f);

  Tap("Map");
  TouchAt(place());
  EXPECT_EQ(refusals, 1);
  Tap("super_map_window/ButtonClose");
  EXPECT_FALSE(Flow().IsSomeWindow());
}

TEST_F(HudTest, TheFirstLookAtTheOverviewEndsBeforeItOffersAJump) {
  StartLevel(5);
  for (const char* seen : {"Tutorial_35", "Tutorial_42", "Tutorial_24"}) MarkTipSeenForGood(seen);
  Player().Tutorials = Player().Sunburst = true;
  Tap("Map");
  for (const char* tip : {"Tutorial_36", "Tutorial_60"}) {
    Advance(0.1f);
    EXPECT_TRUE(IsTipShowing(tip));
    EXPECT_FALSE(FindShown("JumpGroup") || FindShown("ButtonZoomIn")->Get<UIButton>()->IsReady());
    if (IsTipShowing("Tutorial_36")) CloseTip(tip);
  }
  Tap("super_map_window/ButtonClose");
  Tap("Map");
  EXPECT_FALSE(IsAnyTipShowing());
  EXPECT_TRUE(FindShown("JumpGroup"));
}

TEST_F(HudTest, AnIslandGivesTheJumpBackAndBothJumpsCountForTheGoal) {
  MarkTipSeenForGood(TutorialConsts::TUTORIAL_90);  // the freezer is known
  StartLevel(65);
  const BoardPos start = LevelBoard()->StartingPoint(), island{46, 13};
  const auto jump = [this](BoardPos to) {
    Tap("Map");
    const Object& map = *FindShown("super_map_window/AImage");
    TouchAt(ObjectToScreen(map.Get<MapPicture>()->PlaceOf(to), map));
    Advance(0.6f);
    Tap("confirm_window/ButtonYes");
    Advance(4);
    EXPECT_LT(LevelBoard()->CenterPos().DistanceTo(to), 1.5f);
  };
  const std::vector<Island> islands = IslandsOf(LevelBoard()->Cells(), start);
  ASSERT_EQ(islands.size(), 1u);
  const auto cloud = CloudOver(islands[0], LevelBoard()->Cells());
  ASSERT_TRUE(cloud);
  EXPECT_LT((cloud->at - island.ToVec2()).Length(), 5);
  jump(island);
  EXPECT_FALSE(CloudOver(islands[0], LevelBoard()->Cells()));
  EXPECT_TRUE(Player().Sunburst);
  EXPECT_FALSE(LevelData().BadgeStatistic.BonusGoal);
  jump(start);
  EXPECT_FALSE(Player().Sunburst);
  EXPECT_TRUE(LevelData().BadgeStatistic.BonusGoal);
}

TEST_F(HudTest, TheRevealIsFreeOnceAndThenPaidOnce) {
  const FakeAds ads(FakeAds::Declined);
  StartLevel(5);
  Tap("EyeBall");
  Tap("eyeball_map_window/ButtonClose");
  EXPECT_FALSE(WasTipSeen(TutorialConsts::TUTORIAL_33)) << "it isn't taught so early";
  StartLevel(8);
  const auto reopen = [this] {
    Tap("eyeball_map_window/ButtonClose");
    EXPECT_EQ(GameClock().Scale(), 1);
    EXPECT_FALSE(Player().TimeStop);
    EXPECT_TRUE(std::exchange(Player().EyeBallMapOpened, false));
    Tap("EyeBall");
  };
  Player().Gem = 40;
  Tap("EyeBall");
  EXPECT_FALSE(FindShown("ButtonBuyMap"));
  Tap("ButtonFree");
  EXPECT_TRUE(WasTipSeen(TutorialConsts::TUTORIAL_33)) << "the player has been here already";
  reopen();

  Tap("WatchAdd");
  EXPECT_FALSE(Player().EyeBallMapOpened);
  ads.Set(FakeAds::Rewarded);
  Tap("WatchAdd");
  reopen();
  EXPECT_FALSE(FindShown("WatchAdd"));

  Tap("ButtonBuyMap");
  FindShown("eyeball_map_window")->Send("ButtonBuyMapOnClick");
  EXPECT_EQ(Player().Gem, 20);
  Player().Gem = 19;
  reopen();
  Tap("ButtonBuyMap");
  EXPECT_EQ(Player().Gem, 19);
  EXPECT_TRUE(IsOpen(FORM_ID::SHOP));
  EXPECT_EQ(GameClock().Scale(), 1);

  Player().Gem = 20;
  Tap("shop/ButtonClose");
  Advance(0.5f);
  EXPECT_TRUE(Player().TimeStop);
  Tap("ButtonBuyMap");
  reopen();
  EXPECT_EQ(Player().Gem, 0);

  // Closing the shop before the map has faded out must not leave the screen empty.
  bool isBoardHidden = true;
  listener.On(EventManager::OnEyeBallClickEvent,
              [&](const EventData& data) { isBoardHidden = data.Has("clicked"); });
  TouchNamed(engine, "ButtonBuyMap");
  for (int frame = 0; frame < 100 && IsOpen(FORM_ID::SHOP); ++frame) {
    FeedKey("Escape");
    engine.Advance(0.01f, 0.01f);
  }
  Advance(1);
  EXPECT_EQ(isBoardHidden, IsOpen(FORM_ID::EYEBALL_MAP_WINDOW));
  EXPECT_EQ(Player().TimeStop, isBoardHidden);
}

TEST_F(HudTest, ALevelThatIsWonBehindTheRuneMapIsShownAgain) {
  engine.Resize(960, 1010);
  StartLevel(9);
  bool isBoardHidden = false;
  listener.On(EventManager::OnEyeBallClickEvent,
              [&](const EventData& data) { isBoardHidden = data.Has("clicked"); });
  TouchNamed(engine, "EyeBall");
  EXPECT_TRUE(isBoardHidden);
  Advance(0.2f);
  Flow().ShowFinishWindow();
  Advance(1);
  EXPECT_FALSE(isBoardHidden);
  const Rect ribbon = BoundsOnCanvas(*FindShown("Ribbon"));
  const Rect score = BoundsOnCanvas(*FindShown("ScoreDock"));
  EXPECT_NEAR(score.Center().x, ribbon.Center().x, 1);
  EXPECT_NEAR(score.y, ribbon.Top(), 20) << "the score has its place on the ribbon";
}

TEST_F(HudTest, TheRuneMapStopsTheClockButNoMessageAboveIt) {
  StartLevel(9);
  Player().SetTutorialShowed(TutorialConsts::TUTORIAL_34);
  Player().UnlockMapFreeButton = true;
  Tap("EyeBall");
  ASSERT_EQ(GameClock().Scale(), 0);
  Tap("WatchAdd");  // also stops the clock, and is the last to release it
  OpenWindow(FORM_ID::CONFIRM_WINDOW, {{"type", "information_dialog"}, {"parameter", "Hello"}});
  Advance(1);
  EXPECT_EQ(GameClock().Scale(), 0);
  Tap("ButtonCloseAd");
  Tap("confirm_window/ButtonYes");
  EXPECT_FALSE(IsOpen(FORM_ID::CONFIRM_WINDOW));
  Tap("eyeball_map_window/ButtonClose");
  EXPECT_FALSE(IsOpen(FORM_ID::EYEBALL_MAP_WINDOW));
}

TEST_F(HudTest, GemsCountOnFromTheirTargetAndAFeatherRefillsTheLives) {
  Player().Lives = 2;
  Player().LivesStartCounterTime = LocalTicks() - 65 * 60 * kTicksPerSecond;
  StartLevel(4);
  EXPECT_EQ(TextOf("HeartDock/CountText"), "4");
  EXPECT_THAT(TextOf("DescriptionText"), testing::StartsWith("24:"));
  Tap("HeartDock/PlusButton");
  Tap("FeatherButton");
  EXPECT_EQ(Player().Lives, 5);
  EXPECT_EQ(Player().Feathers, 0);
  EXPECT_EQ(Settings().StoredSave()->Users[Player().Name]->Feathers, 0);
  EXPECT_EQ(TextOf("DescriptionText"), "Full");
  EXPECT_FALSE(FindShown("HeartDock/PlusButton"));
  TakeLife();
  Advance(0.1f);
  EXPECT_FALSE(FindShown("HeartDock/PlusButton")) << "it was the last feather";
  Player().Feathers = 1;
  Advance(0.1f);
  Tap("HeartDock/PlusButton");
  Player().Lives = Consts::MAX_LIVES_COUNT;
  Advance(0.3f);
  EXPECT_FALSE(PlaceToPress(FindShown("FeatherButton"))) << "nothing is left to refill";

  Player().AddGems(1000);
  Advance(3);
  Player().AddGems(50);
  EXPECT_EQ(TextOf("HeartDockPlusPopup"), "+50");
  Advance(5);
  EXPECT_EQ(TextOf("GemsPanel/CountText"), "1060");

  EventManager::OnGemsCollectedEvent.Call({{"x", 0.0f}, {"y", 0.0f}, {"itemName", "Gem"}});
  EXPECT_TRUE(FindShown("FlyingPicture")) << "a gem from the board";
}

TEST_F(HudTest, ARestartCostsALifeAndWaitsUntilThereIsOne) {
  StartLevel(4);
  Player().Lives = 0;
  Player().LivesStartCounterTime = LocalTicks();
  Tap("ButtonMenu");
  EXPECT_FALSE(FindShown("ButtonRestart")->Get<UIButton>()->IsReady());
  EXPECT_THAT(TextOf("ButtonRestart/Label"), testing::StartsWith("Restart: 29:"));
  MoveCalendar(3);
  Advance(0.5f);
  Tap("ButtonRestart");
  Tap("ButtonYes");
  Advance(6);
  EXPECT_EQ(Player().Lives, 4);
  EXPECT_EQ(TextOf("HeartDock/CountText"), "4");
  EXPECT_THAT(TextOf("DescriptionText"), testing::StartsWith("29:"));
}

class OffersTest : public HudTest {
 protected:
  void VisitVillage() {
    UserData& player = Player();
    player.CurrentLevelNumber = 9;
    player.TutorialsShowed = {"Intro", "Tutorial_8", "SM.Unlock", "Tutorial_44", "Tutorial_51"};
    KnowTheStory();
    player.RefreshDailyRewardsTable();
    player.DailyRewardWindowShowed = player.FlashSaleShown = player.FreeGemsBonus = true;
    EnterScene(SCENE_ID::VILLAGE);
  }

  const FakeAds ads{FakeAds::Rewarded};
};

TEST_F(OffersTest, FreeGemsAreKeptAtOnceAndCountedWhenTheyArrive) {
  VisitVillage();
  const int gems = Player().Gem;
  Tap("WatchAdButton");
  Tap("confirm_window/ButtonYes");
  EXPECT_FALSE(FindShown("WatchAdButton"));
  const StandaloneSavedData save = Settings().StoredSave().value();
  EXPECT_EQ((*save.Users.Find(save.CurrentUser))->Gem, gems + 2);
  EXPECT_EQ(TextOf("GemsPanel/CountText"), std::to_string(gems));
  Advance(4);
  EXPECT_EQ(TextOf("GemsPanel/CountText"), std::to_string(gems + 2));
}

TEST_F(OffersTest, TheSurveysButtonLeadsToItsQuestionUntilItWasRefusedThrice) {
  GameData& tuned = Catalogue();
  tuned.SurveyGemsRewardStartLvl = 1;
  tuned.SurveyGemsRewardFrequency1st = tuned.SurveyGemsRewardFrequency2nd = 100;
  Player().ShowBonusOffers = true;
  VisitVillage();
  EXPECT_FALSE(FindShown("WatchAdButton")) << "one free offer at a time";
  for (int refusals = 0; refusals < 3; ++refusals) {
    Tap("RewardedSurveyButton");
    EXPECT_TRUE(IsOpen(FORM_ID::REWARDED_SURVEY_WINDOW));
    Tap("ButtonScreenerNo");
  }
  EXPECT_TRUE(Player().IsTutorialShowed(std::string(TutorialConsts::TUTORIAL_88)));
  EXPECT_FALSE(FindShown("RewardedSurveyButton"));
}

TEST_F(OffersTest, AFlashSaleComesBeforeATimedOne) {
  TimedSaleItem sale;
  sale.ShopItemType = ShopItemType::BoxOfGems;
  sale.CostNew = Catalogue().XMLshopItemsData.Get(sale.ShopItemType).Cost * 0.495f;
  sale.EndTimestamp = UniversalTicks() + 3 * kTicksPerDay;
  Catalogue().TimedSaleItems = {sale};
  Player().FlashSaleEndTime = LocalTicks() + 3570 * kTicksPerSecond;
  VisitVillage();
  EXPECT_THAT(TextOf("FlashSaleButton/Counter"), testing::StartsWith("0:59:"));
  MoveCalendar(1);
  Advance(0.1f);
  EXPECT_EQ(TextOf("FlashSaleButton/Discount"), "-50%");
  EXPECT_FALSE(FindShown("FlashSaleButton/Counter"));
  MoveCalendar(72);
  Advance(0.1f);
  EXPECT_FALSE(FindShown("FlashSaleButton"));
}

}  // namespace
