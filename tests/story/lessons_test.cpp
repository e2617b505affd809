// What the first levels teach, in their scene.
#include <gmock/gmock.h>

#include "app/events/event_manager.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "engine/ui/controls.h"
#include "story/tips/arrow_script.h"
#include "story/tips/board_tips.h"
#include "story/tips/edge_arrows.h"
#include "story/tips/tips.h"
#include "story/tips/tutorials_19level.h"
#include "tests/game/whole_game.h"
#include "ui/base_ui_controller.h"
#include "ui/pieces/canvas_places.h"

namespace {

class Lessons : public WholeGameTest {
 protected:
  static MatchBoard& Board() { return *LevelBoard(); }

  // Up to the player's first move.
  void Begin(int level) {
    if (level > 2) Player().SetTutorialShowed("Tutorial_65");
    bool hasBegun = false;
    EventListener start;
    start.On(EventManager::OnStopUpdateBoard,
             [&](const EventData& data) { hasBegun |= data.Has("update"); });
    EnterLevel(level);
    AdvanceUntil([&] { return hasBegun; });
    Advance(1.5f);
    if (FindShown("NoThanks")) Tap("NoThanks");
    Advance(0.5f);
  }
  static void OwnBomb() { Player().PowerUpsState[PowerUpType::Bomb] = 0; }

  static Vec2 OnScreen(BoardPos cell) {
    const Vec2 at = Board().Camera().WorldToScreen(WorldPosOf(cell));
    return {at.x, Board().Camera().ScreenSize().y - at.y};
  }
  void Drag(Vec2 from, BoardPos to) { engine.Drag(from.x, from.y, OnScreen(to).x, OnScreen(to).y); }
  void Swap(BoardPos from, BoardPos to) { Drag(OnScreen(from), to); }
  void DragBomb(std::string_view button, BoardPos to) {
    const std::optional<Vec2> from = PlaceToTouch(*FindShown(button));
    ASSERT_TRUE(from);
    Drag(*from, to);
  }
  static void LookAt(BoardPos at) { Board().MoveCameraToPos(at, 0); }

  static void ExpectTipAt(const std::string& tip, Vec2 world) {
    const Object* shown = FindShown(tip);
    ASSERT_TRUE(shown) << tip;
    EXPECT_LT(Distance(PlaceOnCanvas(*shown), WorldOnCanvas(world)), 80) << tip;
  }
  static std::vector<BoardPos> Outlined() {
    std::vector<BoardPos> cells;
    for (const auto& picture : Scenes().Find("/Board")->Children()) {
      if (picture->IsActive() && picture->Name().starts_with("BaseTile_1_outline")) {
        cells.push_back(BoardPosAt(picture->Position()));
      }
    }
    return cells;
  }
  bool IsCameraFree() {
    const Vec2 before = Board().Camera().Position();
    EventManager::OnBoardCameraMove.Call(
        {{"board", &Board()}, {"boardPos", Board().CenterPos() - BoardPos{6, 0}}});
    Advance(0.5f);
    return Board().Camera().Position() != before;
  }
  void BeginCrateLesson() {
    OwnBomb();
    Begin(2);
    Swap({47, 14}, {47, 13});
    ASSERT_TRUE(AdvanceUntil([] { return IsTipShowing("Tutorial_61") && Board().FallCount == 0; }));
    Advance(0.5f);
    EXPECT_TRUE(HasTutorialFader());
  }
};

TEST_F(Lessons, TheFirstMoveIsTheOnlyOneAndIsShownUntilItIsMade) {
  Begin(1);
  const Color dark = engine.PixelAt(200, 400);
  ExpectTipAt("Tutorial_2", WorldPosOf({11, 9}));
  EXPECT_FALSE(IsTipShowing("Tutorial_5"));
  Swap({11, 12}, {11, 13});
  Swap({12, 11}, {13, 11});
  Advance(65);
  EXPECT_EQ(Board().MatchBoardData().MovesUsed, 0);
  EXPECT_THAT(Outlined(), testing::UnorderedElementsAre(BoardPos{11, 9}, BoardPos{12, 9}));

  Swap({11, 9}, {12, 9});
  Advance(1.5f);
  EXPECT_GT(engine.PixelAt(200, 400).g, 2 * dark.g);
  EXPECT_FALSE(IsTipShowing("Tutorial_65") || IsTipShowing("Tutorial_2"));
  EXPECT_FALSE(Board().IsHeld());
  EXPECT_TRUE(Flow().IsClickAllowed("ButtonMenu"));
  EXPECT_TRUE(AdvanceUntil([] { return IsTipShowing("Tutorial_3"); }));
}

TEST_F(Lessons, NoIdleHintReplacesTheSecondLevelsFirstMove) {
  Player().SetTutorialShowed("Tutorial_65");
  Begin(2);
  Advance(15);
  EXPECT_THAT(Outlined(), testing::UnorderedElementsAre(BoardPos{47, 13}, BoardPos{47, 14}));
}

TEST_F(Lessons, WithoutTipsTheButtonsWorkBeforeTheFirstMove) {
  Player().Tutorials = false;
  Begin(2);
  EXPECT_TRUE(Flow().IsClickAllowed("ButtonMenu"));
}

TEST_F(Lessons, TheCratesLessonEndsWithABomb) {
  BeginCrateLesson();
  ExpectTipAt("Tutorial_61", WorldPosOf({48, 18}));
  EXPECT_FALSE(IsCameraFree());
  DragBomb("BombButtonCopy", {48, 20});  // the finger is in the dark area below, but the bomb isn't
  Advance(3);
  EXPECT_FALSE(HasTutorialFader() || IsTipShowing("Tutorial_68") ||
               FindShown("BombHandArrowTutorial"));
  EXPECT_TRUE(AdvanceUntil([] { return Player().IsTutorialShowed("Tutorial_62"); }));
  EXPECT_TRUE(IsCameraFree());
}

TEST_F(Lessons, TheCratesLessonEndsByItselfForAPlayerWhoOnlyWatches) {
  BeginCrateLesson();
  EXPECT_TRUE(AdvanceUntil([] { return !HasTutorialFader(); }, 25));
  Advance(kFrame);
  EXPECT_TRUE(Player().IsTutorialShowed("Tutorial_68"));
  EXPECT_FALSE(IsTipShowing("Tutorial_61") || FindShown("BombHandArrowTutorial"));
  EXPECT_TRUE(IsCameraFree());

  LookAt({31, 11});
  const auto isLed = [] {
    const auto* way = Scenes().FindComponent<WayPointArrow>();
    return way && way->IsVisible();
  };
  ASSERT_TRUE(AdvanceUntil(isLed, 25));
  Advance(0.5f);
  const Object* arrow = FindShown("WayPointArrowPrefab/Container");
  EXPECT_LT(std::sin(arrow->Rotation() * kPi / 180), 0) << "back to the crates, not to the rune";
}

TEST_F(Lessons, SwitchingTipsOffEndsALesson) {
  BeginCrateLesson();
  Player().Tutorials = false;
  Advance(0.5f);
  EXPECT_FALSE(HasTutorialFader() || IsAnyTipShowing() || FindShown("BombHandArrowTutorial"));
  EXPECT_TRUE(IsCameraFree());
}

struct FirstSight {
  int level, obstacle;
  BoardPos from;
  std::string tip, lesson;
};
class ObstacleLessons : public Lessons, public testing::WithParamInterface<FirstSight> {};

TEST_P(ObstacleLessons, BeginWhenTheObstacleComesIntoView) {
  const FirstSight& sight = GetParam();
  Begin(sight.level);
  const ObstacleUnlockingData& obstacle =
      *Board().MatchBoardData().ObstaclesData.Find(sight.obstacle);
  // As if the land before it had been opened
  for (Cell* cell : obstacle.Cells) cell->HiddenParts.Remove(CellPart::Geometry);
  EXPECT_FALSE(HasTutorialFader());
  LookAt(sight.from);
  Advance(2);
  EXPECT_TRUE(HasTutorialFader() && IsTipShowing(sight.lesson));
  ExpectTipAt(sight.tip, Lerp(WorldPosOf(obstacle.Cells.front()->BoardPos),
                              WorldPosOf(obstacle.Cells.back()->BoardPos), 0.5f));

  // Even without a pop-up, as if the player had been quicker than the tip.
  Board().MatchBoardData().ObstaclesData.Find(sight.obstacle)->Unlocked = true;
  Advance(0.2f);
  EXPECT_FALSE(IsTipShowing(sight.tip));
}

INSTANTIATE_TEST_SUITE_P(, ObstacleLessons,
                         testing::Values(FirstSight{5, 1, {20, 46}, "Tutorial_45", "Tutorial_70"},
                                         FirstSight{5, 2, {32, 30}, "Tutorial_74", "Tutorial_71"},
                                         FirstSight{6, 2, {48, 17}, "Tutorial_78", "Tutorial_80"}),
                         [](const auto& test) { return test.param.tip; });

TEST_F(Lessons, APadlocksTipThatComesLateLeavesThePopUpFree) {
  Begin(4);
  Player().ObstacleItems.push_back(ItemType::OB_pickaxe);
  Board().MoveCameraToPos({11, 10}, 0);
  CloseTip("");
  Advance(0.5f);
  engine.Touch(OnScreen({11, 10}).x, OnScreen({11, 10}).y);
  Advance(1);
  ASSERT_TRUE(FindShown("obstacle_pop-up"));
  EventManager::OnTutorialNeededEvent.Call({{"id", "Tutorial_78"}, {"obstacle", 1}});
  Advance(0.2f);
  EXPECT_EQ(AlphaOfGroups(FindShown("Tutorial_78")), 0);
}

TEST_F(Lessons, TheRocksAreLitOnlyForAPlayerWhoCanClearThem) {
  Begin(4);
  Board().MoveCameraToPos({11, 10}, 0.5f);
  Advance(2);
  EXPECT_FALSE(HasTutorialFader());
  Player().ObstacleItems.push_back(ItemType::OB_pickaxe);
  Advance(2);
  ASSERT_TRUE(HasTutorialFader() && IsTipShowing("Tutorial_28"));
  engine.Touch(OnScreen({11, 10}).x, OnScreen({11, 10}).y);
  Advance(1.5f);
  Tap("obstacle_pop-up/ButtonOk");
  Advance(6);
  EXPECT_FALSE(HasTutorialFader() || IsTipShowing("Tutorial_66"));
  EXPECT_TRUE(IsCameraFree());
}

TEST_F(Lessons, TheWayIsShownForThreeSecondsAndTheMapUntilItOpens) {
  for (const char* seen : {"Tutorial_24", "Tutorial_70"}) Player().SetTutorialShowed(seen);
  Begin(5);
  const auto switchArrow = [this](bool isOn) {
    Player().DirectionArrow = isOn;
    Advance(kFrame);
  };
  LookAt({16, 28});
  CloseTip("");
  switchArrow(false);
  switchArrow(true);
  Advance(2.5f);
  const WayPointArrow* way = Scenes().FindComponent<WayPointArrow>();
  ASSERT_TRUE(way);
  EXPECT_TRUE(way->IsVisible());
  EXPECT_LT(std::cos(way->GetObject().Child("Container")->Rotation() * kPi / 180), 0) << "down";
  Advance(1);
  EXPECT_FALSE(way->IsVisible());
  switchArrow(false);
  switchArrow(true);
  EXPECT_TRUE(way->IsVisible());
  switchArrow(false);
  EXPECT_FALSE(way->IsVisible());

  Board().MatchBoardData().ObstaclesData.Find(1)->Unlocked = true;
  Advance(0.5f);
  EXPECT_TRUE(IsTipShowing("Tutorial_35"));
  const ArrowScript* arrow = FindShown("arrow_Tutor19")->Get<ArrowScript>();
  EXPECT_EQ(arrow->Alpha(), 1);
  OpenWindow(FORM_ID::EYEBALL_MAP_WINDOW);
  Advance(0.5f);
  EXPECT_EQ(arrow->Alpha(), 0);
  Player().Tutorials = false;
  Advance(0.5f);
  EXPECT_FALSE(FindShown("arrow_Tutor19"));
}

TEST_F(Lessons, TheBombLessonEndsWhenItsRuneIsFreedWithoutABomb) {
  OwnBomb();
  for (const char* seen : {"Tutorial_24", "Tutorial_70"}) Player().SetTutorialShowed(seen);
  Begin(5);
  ASSERT_TRUE(AdvanceUntil([] { return FindShown("Text_1"); }, 30));
  const CellList runes = std::exchange(Board().itemsInRock, {});
  Advance(0.5f);
  EXPECT_FALSE(FindShown("Text_1") || Player().TimeStop);
  Board().itemsInRock = runes;
  EXPECT_TRUE(AdvanceUntil([] { return FindShown("Text_1"); }, 30)) << "for the next rune";
}

TEST_F(Lessons, TheBombLessonEndsWhenInterruptedAndBeginsAgain) {
  OwnBomb();
  for (const char* seen : {"Tutorial_24", "Tutorial_70"}) Player().SetTutorialShowed(seen);
  Begin(5);
  const auto isAsking = [] { return FindShown("Text_1") != nullptr; };
  const std::pair<const char*, std::function<void()>> events[] = {
      {"a jump", [&] { Board().MoveCameraToPosWithZoom(Board().CenterPos(), 2.2f); }},
      {"a window", [] { OpenWindow(FORM_ID::HELP); }},
      {"no tips", [] { Player().Tutorials = false; }},
      {"a new start", [] { EventManager::OnQuickRestartLevelPressed.Call(); }}};
  for (const auto& [name, happens] : events) {
    SCOPED_TRACE(name);
    ASSERT_TRUE(AdvanceUntil(isAsking, 30));
    EXPECT_FALSE(Flow().IsClickAllowed("ButtonMenu"));
    happens();
    Advance(0.5f);
    EXPECT_FALSE(isAsking());
    EXPECT_TRUE(Flow().IsClickAllowed("ButtonMenu"));
    if (FindShown("help")) Tap("help/ButtonOk");
    Player().Tutorials = true;
  }
  EXPECT_TRUE(AdvanceUntil(isAsking, 30));
}

TEST_F(Lessons, TheBombOnARuneIsRewardedOnceAndLeadsToItsShop) {
  OwnBomb();
  Begin(5);
  ASSERT_TRUE(AdvanceUntil([] { return FindShown("Text_1"); }, 30));
  EXPECT_TRUE(Board().IsHeld());
  const int gems = Player().Gem;
  const auto inSight = [](const Cell* cell) { return IsInSight(WorldPosOf(cell->BoardPos)); };
  const BoardPos rune = (*std::ranges::find_if(Board().itemsInRock, inSight))->BoardPos;

  const Vec2 bomb = *PlaceToTouch(*FindShown("PowerUpBomb"));
  engine.Drag(bomb.x, bomb.y, bomb.x + 200, bomb.y);
  Advance(1);
  ASSERT_TRUE(FindShown("Text_1")) << "it was put back";
  EXPECT_FALSE(BoundsOnCanvas(*FindShown("BombUsageTutorialWindow"))
                   .Contains(WorldOnCanvas(WorldPosOf(rune))));
  DragBomb("PowerUpBomb", rune + BoardPos{2, 0});
  Advance(1);
  ASSERT_TRUE(FindShown("Text_1")) << "it was dropped beside the rune";
  DragBomb("PowerUpBomb", rune);
  Advance(5.5f);
  EXPECT_THAT(Board().itemsInRock, testing::Not(testing::Contains(Board().GetCell(rune))));
  EXPECT_FALSE(HasTutorialFader()) << "the bridge's lesson waits for its turn";
  Tap("ButtonBigYes");
  EXPECT_TRUE(Player().IsTutorialShowed("Tutorial_42"));
  Advance(2);
  EXPECT_EQ(Player().Gem, gems + 8);
  ASSERT_TRUE(FindShown("Text_2"));
  Tap("PowerUpBombBuy");
  Tap("powerup_buy/ButtonClose");
  EXPECT_FALSE(Player().TimeStop || FindShown("Text_2"));
  EXPECT_TRUE(FindShown("ButtonMenu")->Get<Button>()->Interactable());
}

TEST_F(Lessons, ATipAboutAFarCellWaitsUntilItIsInSightUnlessItIsCalledOff) {
  for (const char* seen : {"Tutorial_24", "Tutorial_70", "Tutorial_42"})
    Player().SetTutorialShowed(seen);
  Begin(5);
  const BoardPos far{16, 28};
  for (const char* id : {"Tutorial_11", "Tutorial_55"}) {
    EventManager::OnTutorialNeededEvent.Call(
        {{"id", id}, {"cell", far}, {"part", CellPart::BaseTile}});
  }
  Advance(1);
  EXPECT_FALSE(IsAnyTipShowing());
  CloseTip("Tutorial_11");
  LookAt(far);
  Advance(1);
  ExpectTipAt("Tutorial_55", WorldPosOf(far));
  EXPECT_FALSE(Player().IsTutorialShowed("Tutorial_11"));
}

TEST_F(Lessons, EachRequestedPageShowsOnceInTurn) {
  Begin(12);
  for (const char* page : {"28", "14", "22", "14"})
    GameManager::Instance()->ShowTutorial(page, false);
  Advance(1);
  GameManager::Instance()->HideTutorial("9");
  for (const char* page : {"TID_28", "TID_14", "TID_22"}) {
    EXPECT_TRUE(FindShown(page)) << page;
    Tap("tutor/ButtonOk");
  }
  EXPECT_FALSE(Flow().IsSomeWindow());
  EXPECT_TRUE(Player().IsTutorialShowed("22"));
}

TEST_F(Lessons, TheJumpIsTaughtWhenTheFirstAreaIsClean) {
  Player().SetTutorialShowed("Tutorial_90");
  Begin(19);
  CloseTip("");
  const auto collectRune = [](int x) {
    EventManager::OnChronicleRuneCollectEvent.Call(
        {{"board_x", x}, {"board_y", 24}, {"itemName", "CronicleRune1"}});
  };
  Board().GetCell(10, 10)->TileType = TileType::TT_Grass;
  collectRune(8);
  EXPECT_FALSE(IsTipShowing("Tutorial_19level_1"));
  collectRune(9);
  EXPECT_TRUE(IsTipShowing("Tutorial_19level_1"));
  Advance(1);
  EnterScene(SCENE_ID::MAINMENU);  // before the tip counts as seen
  EnterLevel(19);
  Advance(4);
  for (Cell& cell : Board().Cells()) {
    if (cell.BoardPos.x < 23) cell.TileType = TileType::TT_LevelTile;
  }
  EventManager::OnAllCellsStopMoving.Call();
  ASSERT_TRUE(AdvanceUntil([] { return IsTipShowing("Tutorial_19level_2"); }));

  Tap("Map/SuperMap");
  Advance(1);
  EXPECT_TRUE(IsTipShowing("Tutorial_19level_3"));
  const Button* close = FindShown("super_map_window/ButtonClose")->Get<Button>();
  EXPECT_FALSE(close->Interactable());
  EventManager::OnMapMoveEvent.Call();
  EXPECT_TRUE(close->Interactable());
  EXPECT_FALSE(IsTipShowing("Tutorial_19level_3"));
}

}  // namespace
