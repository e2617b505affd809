// The bar, the bag, the pop-ups and the offers in a level's scene, through touches.
#include "app/events/event_manager.h"
#include "board/match_board.h"
#include "data/remote_tuning.h"
#include "engine/ui/controls.h"
#include "hud/level_board.h"
#include "levelitems/bag/inventory_bot_controller.h"
#include "levelitems/bag/inventory_slot.h"
#include "levelitems/powerups/power_up_charges.h"
#include "levelitems/timers/power_up_timer_prefab_scipt.h"
#include "story/tips/tips.h"
#include "features/cheats/level_windows.h"
#include "tests/game/whole_game.h"
#include "tests/services/fake_ads.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class LevelItemsTest : public WholeGameTest {
 protected:
  LevelItemsTest() {
    Player().Tutorials = false;
    Player().AlwaysMode = true;
    Player().TimedMode = false;
    for (const char* lesson : {"Tutorial_42", "Tutorial_sparkles", "Tutorial_33", "Tutorial_90"}) {
      MarkTipSeenForGood(lesson);
    }
  }

  // The offer at its start is declined.
  void Play(int level) {
    bool hasBegun = false;
    EventListener events;
    events.On(EventManager::OnStartLevelAnimationFinishedEvent, [&] { hasBegun = true; });
    Player().CurrentLevelNumber = level;
    Flow().TransitToScene(SCENE_ID::VAZUR3);
    ASSERT_TRUE(AdvanceUntil([&] { return hasBegun; }, 60));
    Advance(2);
    if (Flow().IsWindowOpened(FORM_ID::POWER_UP_REFILL_WINDOW)) Tap("NoThanks");
  }

  void Resume() {
    Flow().LeaveLevel(SCENE_ID::MAINMENU);
    Advance(2);
    Play(Player().CurrentLevelNumber);
  }
  static void OwnAllPowerUps(int charges) {
    for (const PowerUpType type : kPowerUps) {
      Player().PowerUpsState[type] = 1;
      Player().PowerUpCounter[type] = charges;
      Player().PowerUpMeter[type] = static_cast<float>(charges);
    }
  }

  static MatchBoard& Board() { return *LevelBoard(); }
  static InventoryBotController& Bag() { return *Scenes().FindComponent<InventoryBotController>(); }
  static std::string TextOf(std::string_view names) {
    const Object* object = FindShown(names);
    return object ? object->GetInChildren<Label>()->Text() : "(not shown)";
  }
  static bool IsUsable(std::string_view names) {
    const Object* object = FindShown(names);
    return object && object->Get<Button>()->Interactable();
  }
  static std::size_t Badges() { return Scenes().FindComponents<PowerUpTimerPrefabScipt>().size(); }

  static Vec2 FromTop(Vec2 screen) {
    return {screen.x, Board().Camera().ScreenSize().y - screen.y};
  }
  static Vec2 FingerToAim(PowerUpType type) {
    for (int step = 0;; ++step) {
      const BoardPos at = Board().CenterPos() + BoardPos{step % 5 - 2, step / 5 - 2};
      if (PowerUpsBase::CanAimAt(type, Board(), Board().GetCell(at)) || step > 24) {
        return FromTop(FingerUnder(Board(), at));
      }
    }
  }
  void Touch(Vec2 at) {
    engine.Touch(at.x, at.y);
    Advance(0.6f);
  }
  void DragOut(PowerUpType type, Vec2 to) {
    const Vec2 from = PlaceToTouch(*FindShown("PowerUp" + SlotNameOf(type))).value();
    engine.Drag(from.x, from.y, to.x, to.y);
    Advance(0.6f);
  }
  // What a blast has found opens the bag, which covers a part of the bar.
  void LetBoardRest() {
    Advance(4);
    AdvanceUntil([] { return !Bag().IsOpen(); });
    Advance(0.3f);
  }
  void LookAtAndTouch(BoardPos at) {
    Board().MoveCameraToPos(at, 0.2f);
    Advance(1.5f);
    Touch(FromTop(Board().Camera().WorldToScreen(WorldPosOf(at))));
  }
  ObstacleUnlockingData& TouchObstacle(int id) {
    ObstacleUnlockingData& obstacle = LevelData().ObstaclesData[id];
    BoardPos sum;
    for (const Cell* cell : obstacle.Cells) sum = sum + cell->BoardPos;
    LookAtAndTouch(sum / static_cast<int>(obstacle.Cells.size()));
    return obstacle;
  }
  void Find(ItemType item) {
    Board().GetCell(Board().CenterPos())->HiddenItem = item;
    Board().SetBoardValue(BoardValueType::BVT_CollectItem, static_cast<int>(item), 0,
                          Board().CenterPos());
  }
};

// ---- The bar

TEST_F(LevelItemsTest, EachPowerUpIsSpentOnceByATapOrADrag) {
  using enum PowerUpType;
  OwnAllPowerUps(1);
  Play(6);
  EventManager::OnMapMoveEvent.Call();
  ASSERT_FALSE(Player().Sunburst);

  Tap("PowerUpJump");
  EXPECT_TRUE(Player().Sunburst);
  Tap("PowerUpBomb");
  EXPECT_FALSE(IsUsable("PowerUpBomb"));
  const Vec2 aim = FingerToAim(Bomb);
  Touch(aim);
  Touch(aim);
  for (const PowerUpType type : {Lightning, Tornado}) {
    LetBoardRest();
    DragOut(type, FingerToAim(type));
  }
  LetBoardRest();
  for (const char* slot : {"PowerUpWind", "PowerUpZoom", "PowerUpMorningstar"}) Tap(slot);
  EXPECT_EQ(Badges(), 3u);
  EXPECT_THAT(LevelData().UsedPowerupsHistory,
              ElementsAre(Boots, Bomb, Lightning, Tornado, Wind, Zoom, Morningstar));
  for (const PowerUpType type : {Tornado, Wind, Zoom, Morningstar}) {  // the others fill soon
    EXPECT_FALSE(IsCharged(type)) << NameOf(type);
  }

  GiveCharge(Wind);  // while the first one blows
  GiveCharge(Bomb);
  Tap("PowerUpWind");
  DragOut(Bomb, FingerToAim(Bomb));
  EXPECT_TRUE(IsCharged(Wind) && IsCharged(Bomb));
  EXPECT_TRUE(AdvanceUntil([] { return Badges() == 0; }));
  Tap("PowerUpBomb");
  EXPECT_EQ(Board().ActivePowerUp, Bomb);
}

TEST_F(LevelItemsTest, WhatTheBoardDoesNotTakeStaysCharged) {
  OwnAllPowerUps(1);
  Play(6);
  EventManager::OnMapMoveEvent.Call();
  DragOut(PowerUpType::Bomb, PlaceToTouch(*FindShown("InventoryHead")).value());
  EXPECT_TRUE(IsUsable("PowerUpBomb"));
  DragOut(PowerUpType::Wind, {960, 500});

  Board().PauseType = BoardPauseType::BPT_Input;
  for (const char* slot : {"PowerUpJump", "PowerUpMorningstar"}) Tap(slot);
  Board().PauseType = BoardPauseType::BPT_None;
  EXPECT_FALSE(Player().Sunburst);
  for (const PowerUpType type : kPowerUps) EXPECT_TRUE(IsCharged(type)) << NameOf(type);
  Tap("PowerUpLightning");
  EXPECT_EQ(Board().ActivePowerUp, PowerUpType::Lightning);
}

TEST_F(LevelItemsTest, MetersChargeWhenFullAndTheBottlePaysOnce) {
  Player().PowerUpsState[PowerUpType::Bomb] = 0;  // just bought
  Play(6);
  EXPECT_TRUE(FindShown("PowerUpBomb") && FindShown("PowerUpWindLock"));

  const auto collect = [this](int blue) {
    Board().SetBoardValue(BoardValueType::BVT_ReceiveResource,
                          static_cast<int>(ResourceType::Powerup), static_cast<float>(blue));
    Advance(1.7f);
  };
  PowerUpsBase::Spend(PowerUpType::Bomb, Board());
  collect(61);
  EXPECT_FALSE(FindShown("PowerUpBomb"));
  Player().Tutorials = true;
  collect(439);
  EXPECT_TRUE(FindShown("PowerUpBomb"));

  Tap("PowerupMetter/Button");  // nothing to charge: it waits
  EXPECT_TRUE(AdvanceUntil([] { return !Flow().IsSomeWindow(); }, 2));  // its tip has gone
  PowerUpsBase::Spend(PowerUpType::Bomb, Board());
  Tap("PowerupMetter/Button");
  EXPECT_TRUE(IsCharged(PowerUpType::Bomb));
  collect(3);
  EXPECT_FALSE(FindShown("PowerupMetter/Button"));
}

TEST_F(LevelItemsTest, AnEmptySlotIsChargedForGemsOrForARefill) {
  OwnAllPowerUps(0);
  Player().Gem = 8;
  Player().AddItem(ItemType::refill_powerup, 1);
  Play(6);
  Tap("PowerUpBombBuy");
  EXPECT_TRUE(Player().TimeStop);
  TouchNamed(engine, "PowerupBuyButton");
  TouchNamed(engine, "UseRefillButton");  // while the window leaves
  Advance(0.6f);
  EXPECT_EQ(Player().Gem, 0);
  EXPECT_TRUE(FindShown("PowerUpBomb"));
  EXPECT_FALSE(Player().TimeStop);

  Tap("PowerUpWindBuy");
  Tap("UseRefillButton");
  EXPECT_TRUE(IsCharged(PowerUpType::Wind));
  Tap("PowerUpZoomBuy");
  EXPECT_FALSE(IsUsable("UseRefillButton"));
  EventListener events;
  EventData asked;
  events.On(EventManager::OnOpenFormNeededEvent, [&](const EventData& data) { asked = data; });
  Tap("PowerupBuyButton");
  EXPECT_EQ(asked.Get("form", FORM_ID::NONE), FORM_ID::SHOP);
  EXPECT_EQ(asked.Get<PowerUpType>("powerup"), PowerUpType::Zoom);
  EXPECT_FALSE(IsCharged(PowerUpType::Zoom));
}

// ---- Bag and pop-ups

TEST_F(LevelItemsTest, AToolIsFoundKeptOverASaveAndSpentOnItsObstacle) {
  Play(7);
  TouchObstacle(1);
  EXPECT_FALSE(IsUsable("ButtonOk"));
  Tap("obstacle_pop-up/ButtonClose");

  for (const ItemType item : {ItemType::OB_machete, ItemType::bow, ItemType::bread, ItemType::lute,
                              ItemType::vase, ItemType::OB_machete}) {
    Find(item);
  }
  ASSERT_TRUE(AdvanceUntil([] { return Bag().IsOpen(); }));
  Advance(0.5f);
  Advance(1);
  EXPECT_TRUE(FindShown("Inventory/InventoryButtonLeft"));
  EXPECT_FALSE(FindShown("Inventory/InventoryButtonRight"));
  EXPECT_TRUE(AdvanceUntil([] { return !Bag().IsOpen(); }));

  Resume();
  ASSERT_EQ(Player().ObstacleItems.size(), 6u);
  const ObstacleUnlockingData& vines = TouchObstacle(1);
  Tap("ButtonOk");
  EXPECT_FALSE(vines.Unlocking);  // the tool is still on its way
  Advance(0.6f);
  EXPECT_TRUE(FindShown("ToolOn_lians"));
  EXPECT_TRUE(AdvanceUntil([&] { return vines.Unlocked; }));
  Advance(1);
  EXPECT_FALSE(FindShown("ToolOn_lians"));
  EXPECT_EQ(Player().ObstacleItems.size(), 5u);
  EXPECT_EQ(Bag().GetObject().GetAllInChildren<InventorySlot>().size(), 7u);
  EXPECT_TRUE(Bag().FindSlotWithItem(ItemType::OB_machete));
}

TEST_F(LevelItemsTest, ABridgeIsPaidInWood) {
  Player().Resources[ResourceType::Wood] = 4;
  Play(5);
  TouchObstacle(1);
  EXPECT_EQ(TextOf("obstacle_pop-up/labrlItem"), "5 Wood");
  EXPECT_FALSE(IsUsable("ButtonOk"));
  GameInput().FeedKey("Escape", true);
  Advance(0.2f);
  ASSERT_FALSE(FindShown("ButtonOk"));

  Board().SetBoardValue(BoardValueType::BVT_ReceiveResource, static_cast<int>(ResourceType::Wood),
                        1);
  const ObstacleUnlockingData& bridge = TouchObstacle(1);
  Tap("ButtonOk");
  EXPECT_TRUE(AdvanceUntil([&] { return bridge.Unlocked; }));
  EXPECT_EQ(Player().SavedActiveLevelData.BoardData.CollectedResources[ResourceType::Wood], -4);
}

TEST_F(LevelItemsTest, TheMoveButtonLeadsToItsObstacleOnce) {
  Play(5);
  std::vector<int> clicked;
  EventListener events;
  events.On(EventManager::OnObstacleMoveButtonClickedEvent,
            [&](const EventData& data) { clicked.push_back(data.Get<int>("obstacleId")); });
  EventManager::OnShowObstacleMoveButtonEvent.Call({{"x", -900}, {"y", 0}, {"obstacleId", 2}});
  Tap("ObstacleMoveButton");
  EventManager::OnHideObstacleMoveButtonEvent.Call();
  TouchNamed(engine, "ObstacleMoveButton");  // while it fades
  Advance(0.3f);
  EXPECT_THAT(clicked, ElementsAre(2));
  EXPECT_FALSE(FindShown("ObstacleMoveButton"));
}

TEST_F(LevelItemsTest, ARiverIsCrossedForGoldOrWithRopeAndPlanksAndAGateByAPuzzle) {
  Player().Resources[ResourceType::Gold] = Player().Resources[ResourceType::Wood] = 90;
  const auto pay = [this](const char* required, ObstaclePrice price) {
    Player().ClearSavedLevel();
    Play(11);
    Player().ObstacleItems = {ItemType::OB_rope};
    ObstacleUnlockingData& river = LevelData().ObstaclesData[1];
    river.Required = required;
    river.Price = price;
    river.Item = "OB_rope";
    TouchObstacle(1);
    Tap("ButtonOk");
    EXPECT_TRUE(AdvanceUntil([&] { return river.Unlocked; })) << required;
    EXPECT_EQ(Player().SavedActiveLevelData.BoardData.CollectedResources[price.resource], -90);
  };
  pay("resource", {ResourceType::Gold, 90});
  EXPECT_THAT(Player().ObstacleItems, ElementsAre(ItemType::OB_rope));
  pay("item+resource", {ResourceType::Wood, 90});
  EXPECT_THAT(Player().ObstacleItems, IsEmpty());

  Player().ClearSavedLevel();
  Play(10);
  LevelData().ObstaclesData[1].Required = "minigame";
  Flow().LockForTutorial();  // the puzzle itself stays shut
  TouchObstacle(1);
  EventListener events;
  EventData asked;
  events.On(EventManager::OnOpenFormNeededEvent, [&](const EventData& data) { asked = data; });
  Tap("ButtonOk");
  EXPECT_EQ(asked.Get("form", FORM_ID::NONE), FORM_ID::MINIGAME);
  EXPECT_EQ(asked.Get<std::string>("type"), "gate");
}

TEST_F(LevelItemsTest, AChestTakesOneKey) {
  constexpr ItemType kKey = ItemType::gold_treasure_chest_key;
  Play(6);
  const TreasureChest& chest = LevelData().TreasureChestsData.front();
  LookAtAndTouch(chest.Pos);
  ASSERT_TRUE(FindShown("TCButtonOk"));
  EXPECT_FALSE(IsUsable("TCButtonOk"));
  Tap("treasure_chest_pop-up/ButtonClose");

  Player().ObstacleItems = {kKey, kKey};
  LookAtAndTouch(chest.Pos);
  EXPECT_EQ(TextOf("treasure_chest_pop-up/labrlItem"), "Your keys: 2");
  Tap("TCButtonOk");
  EXPECT_TRUE(chest.IsOpened);
  EXPECT_TRUE(FindShown("keyRotation"));
  Advance(0.9f);
  EXPECT_THAT(Player().ObstacleItems, ElementsAre(kKey));
  EXPECT_TRUE(Bag().FindSlotWithItem(kKey));
  EXPECT_TRUE(AdvanceUntil([] { return !LevelData().IsChestWorks; }));
  EXPECT_FALSE(FindShown("keyRotation"));
}

TEST_F(LevelItemsTest, ThePickaxeLessonHoldsTheBagOpenUntilTheRocksAreTapped) {
  Play(4);
  Player().Tutorials = true;
  Find(ItemType::OB_pickaxe);
  ASSERT_TRUE(AdvanceUntil([] { return IsTipShowing("Tutorial_28"); }));
  Advance(5);
  EXPECT_TRUE(Bag().IsOpen());

  const ObstacleUnlockingData& rocks = TouchObstacle(1);
  EXPECT_FALSE(Bag().IsOpen());
  Tap("obstacle_pop-up/ButtonClose");
  EXPECT_TRUE(Bag().IsOpen() && IsTipShowing("Tutorial_28"));

  TouchObstacle(1);
  Tap("ButtonOk");
  Advance(0.9f);
  EXPECT_TRUE(AdvanceUntil([&] { return rocks.Unlocked && !Bag().IsOpen(); }));
  EXPECT_FALSE(HasTutorialFader() || IsTipShowing("Tutorial_66"));
}

// ---- Offers and timers

TEST_F(LevelItemsTest, TheOfferGrantsOnlyWhatIsPaidAndItsTimeIsSaved) {
  const FakeAds ads(FakeAds::NeverReady);
  Player().Gem = 4;
  Play(6);  // without power-ups only doubling can be drawn
  const auto open = [this] {
    Flow().ShowFormFromID(FORM_ID::POWER_UP_REFILL_WINDOW);
    Advance(0.6f);
  };
  open();
  EXPECT_FALSE(IsUsable("ButtonWatchAd"));
  Tap("SpendGems");
  EXPECT_EQ(Player().Gem, 0);
  EXPECT_EQ(Badges(), 1u);
  Advance(5);
  Resume();
  EXPECT_TRUE(TimedBonuses()->isPowerUpRefillTimer);
  EXPECT_THAT(TimedBonuses()->timeLeft, testing::AllOf(testing::Gt(280), testing::Lt(296)));

  ads.Set(FakeAds::Declined);
  open();
  const float left = TimedBonuses()->timeLeft;
  Tap("ButtonWatchAd");
  Advance(2);
  EXPECT_EQ(TimedBonuses()->timeLeft, left);  // it stands still under the window
  ads.Set(FakeAds::Rewarded);
  Tap("ButtonWatchAd");
  EXPECT_GE(TimedBonuses()->timeLeft, 299);
  EXPECT_FALSE(Player().TimeStop);
}

TEST_F(LevelItemsTest, TheFreezerIsTaughtRunsOutAndComesAgainAsAGift) {
  Player().FreezePowerupCount = 3;
  Player().randomlevels.assign(30, 6);
  Play(19);
  Player().Tutorials = true;
  Player().RemoveTutorialFromShowed("Tutorial_90");
  const auto listen = [this] {
    Advance(2);
    Tap("FreezePowerupIntroduceWindow/ClicksCatcher");
    Tap("FreezePowerupIntroduceWindow/ClicksCatcher");
  };
  EventManager::OnFreezeIntroduceNeeded.Call();
  listen();
  ASSERT_TRUE(IsTipShowing("Tutorial_90"));
  const int minutes = std::exchange(QRemoteTuningVariables::FreezePowerupTime, 1);
  Tap("PowerUpFreezeButton");
  QRemoteTuningVariables::FreezePowerupTime = minutes;
  EXPECT_EQ(Player().FreezePowerupCount, 2);
  listen();
  EXPECT_FALSE(IsUsable("PowerUpFreezeButton"));
  EXPECT_LT(TimedBonuses()->timeAndMovesFreezeTimeLeft, 60);

  Scenes().FindComponent<PowerUpTimerPrefabScipt>()->Step(60);  // a second in each frame from now
  EXPECT_TRUE(AdvanceUntil([] { return !TimedBonuses()->timeAndMovesFreezed; }));
  listen();
  Tap("confirm_window/ButtonBye");
  Advance(1);
  EXPECT_EQ(TextOf("FreezePowerUpObject/Count"), "3");
}

TEST_F(LevelItemsTest, FreezersAreBoughtAndUsedAfterAQuestion) {
  Player().Gem = 80;
  Player().randomlevels.assign(30, 6);
  Play(20);
  Tap("FreezeBuyButton");
  EXPECT_EQ(TextOf("Saving"), "Save 20%");
  Tap("MultiItemGetButton");
  EXPECT_EQ(Player().Gem, 0);
  Tap("PowerUpFreezeButton");
  EXPECT_EQ(Player().FreezePowerupCount, 4);
  Tap("confirm_window/ButtonYes");
  EXPECT_EQ(Player().FreezePowerupCount, 3);
  Advance(5);
  Resume();
  EXPECT_TRUE(TimedBonuses()->timeAndMovesFreezed);
  EXPECT_LT(TimedBonuses()->timeAndMovesFreezeTimeLeft, 298);
  EXPECT_FALSE(IsUsable("PowerUpFreezeButton"));
}

TEST_F(LevelItemsTest, TheInventoryTurnsItsPages) {
  for (int i = 0; i < 30; ++i)
    Player().AddItem(ItemType{static_cast<int>(ItemType::anvil) + i}, i % 3 + 1);
  Play(6);
  Flow().ShowFormFromID(FORM_ID::INVENTORY);
  Advance(0.6f);
  EXPECT_FALSE(FindShown("inventory/InventoryButtonLeft"));
  EXPECT_EQ(TextOf("inventory/InventorySlot/Text"), "2");  // the first one is single
  Tap("inventory/InventoryButtonRight");
  EXPECT_FALSE(FindShown("inventory/InventoryButtonRight"));
  EXPECT_EQ(std::ranges::count_if(Scenes().Find("inventory")->GetAllInChildren<InventorySlot>(),
                                  [](const InventorySlot* slot) { return slot->Icon->IsActive(); }),
            2);
}

}  // namespace
