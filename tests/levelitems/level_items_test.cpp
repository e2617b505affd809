// The bar, the bag, the pop-ups and the offers in a level's scene, through touches.
#include "data/remote_tuning.h"
#include "levelitems/bag/inventory_slot.h"
#include "levelitems/offers/level_bonus.h"
#include "tests/levelitems/level_items_fixture.h"
#include "tests/services/fake_ads.h"
#include "ui/base_ui_controller.h"
#include "ui/pieces/canvas_places.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// ---- The bar

TEST_F(LevelItemsTest, EachPowerUpIsSpentOnceByATapOrADrag) {
  using enum PowerUpType;
  OwnAllPowerUps(1);
  Play(6);
  Tap("PowerUpJump");
  EXPECT_TRUE(IsCharged(Boots)) << "a jump is ready";
  EventManager::OnMapMoveEvent.Call();
  ASSERT_FALSE(Player().Sunburst);

  Tap("PowerUpJump");
  EXPECT_TRUE(Player().Sunburst);
  Tap("PowerUpBomb");
  EXPECT_FALSE(IsUsable("PowerUpBomb"));
  EXPECT_TRUE(FindShown("CursorController/Bomb"));  // in the hand
  const Vec2 aim = FingerToAim(Bomb);
  Touch(aim);
  Touch(aim);
  LetBoardRest();
  Board().Camera().ZoomOutToObstacle();
  Advance(1.2f);
  DragOut(Lightning, FingerToAim(Lightning));
  EXPECT_TRUE(Board().Camera().IsZoomedOut()) << "the board stays in place while aiming";
  LetBoardRest();
  Tap("PowerUpTornado");
  Tap("PowerUpTornado");
  EXPECT_EQ(Board().ActivePowerUp, None) << "a second tap puts it back";
  Tap("PowerUpTornado");
  FlickOut(Tornado, FingerToAim(Tornado));  // from the bar, though it is in the hand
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

TEST_F(LevelItemsTest, ADoubleTapOnAPowerUpCountsOnce) {
  OwnAllPowerUps(1);
  Play(6);
  const auto doubleTap = [this](const char* slot) {
    const Vec2 at = PlaceToTouch(*FindShown(slot)).value();
    engine.Touch(at.x, at.y);
    Advance(0.15f);
    engine.Touch(at.x, at.y, 0.5f);  // a slow finger
    Advance(0.6f);
  };
  doubleTap("PowerUpWind");  // its charge is used, and its slot sells another one
  EXPECT_FALSE(IsOpen(FORM_ID::POWERUP_BUY));
  doubleTap("PowerUpBomb");
  EXPECT_EQ(Board().ActivePowerUp, PowerUpType::Bomb);

  Tap("PowerUpBomb");
  const Vec2 slot = PlaceToTouch(*FindShown("PowerUpBomb")).value();
  for (const PowerUpType type : {PowerUpType::Lightning, PowerUpType::Bomb}) {
    engine.Touch(slot.x, slot.y);
    Advance(0.15f);
    DragOut(type, FingerToAim(type));  // instead of the second tap
    EXPECT_EQ(LevelData().UsedPowerupsHistory.back(), type);
    LetBoardRest();
  }
}

TEST_F(LevelItemsTest, PowerUpsThatTheBoardRefusesStayCharged) {
  OwnAllPowerUps(1);
  Play(6);
  EventManager::OnMapMoveEvent.Call();
  FlickOut(PowerUpType::Bomb, PlaceToTouch(*FindShown("InventoryHead")).value());
  EXPECT_TRUE(IsUsable("PowerUpBomb"));
  DragOut(PowerUpType::Wind, {960, 500});

  Board().PauseType = BoardPauseType::BPT_Input;
  for (const char* slot : {"PowerUpJump", "PowerUpMorningstar"}) Tap(slot);
  Board().PauseType = BoardPauseType::BPT_None;
  EXPECT_FALSE(Player().Sunburst);
  Tap("PowerUpTornado");
  Touch({960, 20});  // away from anything that it could strike
  for (const PowerUpType type : kPowerUps) EXPECT_TRUE(IsCharged(type)) << NameOf(type);
  Tap("PowerUpLightning");
  EXPECT_EQ(Board().ActivePowerUp, PowerUpType::Lightning);
}

TEST_F(LevelItemsTest, BadgesDoNotCoverTheRivalAndLeaveWithTheirEffect) {
  OwnAllPowerUps(1);
  Play(9);
  for (const char* slot : {"PowerUpWind", "PowerUpZoom", "PowerUpMorningstar"}) Tap(slot);
  for (const int width : {1440, 1920, 2340}) {
    engine.Resize(width, 1080);
    Advance(0.1f);
    const Rect plate = BoundsOnCanvas(*FindShown("AvatarDock/Plate"));
    for (const auto* badge : Scenes().FindComponents<PowerUpTimerPrefabScipt>()) {
      EXPECT_FALSE(plate.Overlaps(BoundsOnCanvas(badge->GetObject()))) << width;
    }
  }
  LevelData().MoveCount = 0;
  Board().SetBoardValue(BoardValueType::BVT_OutOfMoves);  // interrupts the morningstar
  Advance(0.6f);
  EXPECT_EQ(Badges(), 2u);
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

  Tap("PowerupMetter/Button");  // nothing to charge: the button stays
  EXPECT_TRUE(AdvanceUntil([] { return !Flow().IsSomeWindow(); }, 2));  // its tip has closed
  PowerUpsBase::Spend(PowerUpType::Bomb, Board());
  Tap("PowerupMetter/Button");
  EXPECT_TRUE(IsCharged(PowerUpType::Bomb));
  EXPECT_TRUE(AdvanceUntil([] { return IsTipShowing("Tutorial_9"); }, 1));
  collect(3);
  EXPECT_FALSE(FindShown("PowerupMetter/Button"));
}

TEST_F(LevelItemsTest, AFullBottleIsExplainedAfterEachLevelsOfferUntilItIsTapped) {
  OwnAllPowerUps(0);
  Player().Tutorials = true;
  const std::pair<bool, bool> visits[] = {{true, false}, {true, true}, {false, true}};
  for (const auto& [isNew, isTapped] : visits) {
    Player().BluePotionsMeter = 500;
    Play(9);
    EXPECT_EQ(AdvanceUntil([] { return IsOpen(FORM_ID::TUTOR); }, 3), isNew);
    if (isTapped) Tap("PowerupMetter/Button");
    Player().ClearSavedLevel();
    Flow().TransitToScene(SCENE_ID::MAINMENU);
    Advance(2);
  }
}

TEST_F(LevelItemsTest, AnEmptySlotIsChargedForGemsOrForARefill) {
  OwnAllPowerUps(0);
  Player().Gem = 8;
  Player().AddItem(ItemType::refill_powerup, 1);
  Play(6);
  Tap("PowerUpBombBuy");
  EXPECT_TRUE(Player().TimeStop);
  TouchNamed(engine, "PowerupBuyButton");
  TouchNamed(engine, "UseRefillButton");  // while the window closes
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

TEST_F(LevelItemsTest, APowerSlotSometimesRechargesAUsedPowerUp) {
  OwnAllPowerUps(0);
  Play(6);
  const auto useOften = [this] {
    for (int i = 0; i < 100; ++i) {
      EventManager::OnPowerUpUsedEvent.Call({{"type", PowerUpType::Zoom}});
    }
    Advance(2.2f);
  };
  useOften();
  EXPECT_FALSE(FindShown("PowerUpZoom"));
  Player().PowerSlots = true;
  useOften();
  EXPECT_TRUE(IsUsable("PowerUpZoom"));
  EXPECT_FALSE(FindShown("PowerUpWind"));
}

// ---- Bag and pop-ups

TEST_F(LevelItemsTest, AToolIsFoundKeptOverASaveAndSpentOnItsObstacle) {
  Play(7);
  TouchObstacle(1);
  EXPECT_FALSE(IsUsable("ButtonOk"));

  for (const ItemType item : {ItemType::OB_machete, ItemType::bow, ItemType::bread, ItemType::lute,
                              ItemType::vase, ItemType::OB_machete}) {
    Find(item);
  }
  EXPECT_TRUE(AdvanceUntil([] { return IsUsable("ButtonOk"); })) << "while its card is open";
  Tap("obstacle_pop-up/ButtonClose");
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

TEST_F(LevelItemsTest, LeavingDuringAPaymentKeepsEitherTheToolOrTheOpenObstacle) {
  const auto isOpen = [] { return LevelData().ObstaclesData[1].Unlocked; };
  const auto held = [] { return std::ranges::count(Player().ObstacleItems, ItemType::OB_machete); };
  Play(7);
  Find(ItemType::OB_machete);
  TouchObstacle(1);
  Tap("ButtonOk");
  Resume();  // the tool is in the air
  EXPECT_EQ(held() + isOpen(), 1);

  // A purchase saves the profile but not the level, and then the program dies.
  Settings().Save(SaveTo::Device);
  const std::string save = Prefs().GetString(Consts::APP_NAME);
  Flow().TransitToScene(SCENE_ID::MAINMENU);
  Advance(2);
  ASSERT_TRUE(Settings().LoadSettingsFromString(save));
  Play(7);
  ASSERT_EQ(held(), 1);

  TouchObstacle(1);
  Tap("ButtonOk");
  Advance(0.6f);
  Resume();  // the tool is at work
  EXPECT_TRUE(isOpen());
  EXPECT_EQ(held(), 0);
}

TEST_F(LevelItemsTest, APuzzleWaitsUntilTheMessageAboutNewChipsHasClosed) {
  Play(23);
  TouchObstacle(1);
  OpenWindow(FORM_ID::RESHUFFLE_ANIMATION);
  Advance(1);
  Tap("obstacle_pop-up/ButtonOk");
  EXPECT_TRUE(AdvanceUntil([] { return IsOpen(FORM_ID::MINIGAME); }, 5));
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
  const double asItCame = GameClock().UnscaledTime() - 0.4;
  EXPECT_FALSE(FindShown("ButtonOk")->Get<Button>()->AnswersPressOf(asItCame))
      << "a double tap would buy it unread";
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

TEST_F(LevelItemsTest, LeavingKeepsAPaidChestOpenAndAHeldPowerUpCharged) {
  OwnAllPowerUps(1);
  Play(6);
  Find(ItemType::gold_treasure_chest_key);
  LetBoardRest();
  LookAtAndTouch(LevelData().TreasureChestsData.front().Pos);
  Tap("TCButtonOk");
  ASSERT_TRUE(FindShown("keyRotation"));
  Resume();
  EXPECT_TRUE(LevelData().TreasureChestsData.front().IsOpened);
  EXPECT_FALSE(Bag().FindSlotWithItem(ItemType::gold_treasure_chest_key));

  Tap("PowerUpBomb");
  ASSERT_EQ(Board().ActivePowerUp, PowerUpType::Bomb);
  Resume();
  EXPECT_TRUE(IsUsable("PowerUpBomb"));
}

TEST_F(LevelItemsTest, APuzzleOpensItsChestOnlyWhenItIsSolved) {
  Player().Gem = 0;
  Play(6);
  TreasureChest& chest = LevelData().TreasureChestsData.front();
  chest.Type = TreasureChestType::TCT_RevudeGame;
  const auto begin = [&] {
    LookAtAndTouch(chest.Pos);
    Tap("TCButtonOk");
    Advance(1.5f);
    if (FindShown("InstructionsCatcher")) Tap("InstructionsCatcher");
  };
  begin();
  Tap("minigame/ButtonClose");
  if (FindShown("confirm_window/ButtonYes")) Tap("confirm_window/ButtonYes");
  Advance(1);
  EXPECT_FALSE(chest.IsOpened || Player().TimeStop);

  begin();
  Tap("ButtonSkip");
  Tap("ButtonGemsSkip");  // by way of the shop
  Tap("BagOfGems");
  Tap("ButtonPay");
  Tap("ButtonGetReward");
  Tap("shop/ButtonClose");
  Advance(1);
  Tap("ButtonGemsSkip");
  EXPECT_TRUE(AdvanceUntil([&] { return chest.IsOpened; }));
  EXPECT_TRUE(AdvanceUntil([] { return !LevelData().IsChestWorks; }));
  EXPECT_FALSE(Player().TimeStop || Flow().IsSomeWindow());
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
  EXPECT_EQ(Badges(), 1u);
  EXPECT_TRUE(TimedBonuses()->isPowerUpRefillTimer);
  EXPECT_THAT(TimedBonuses()->timeLeft, testing::AllOf(testing::Gt(280), testing::Lt(296)));

  ads.Set(FakeAds::Declined);
  open();
  const float left = TimedBonuses()->timeLeft;
  Tap("ButtonWatchAd");
  Advance(2);
  EXPECT_EQ(TimedBonuses()->timeLeft, left);  // it is paused under the window
  ads.Set(FakeAds::Rewarded);
  Tap("ButtonWatchAd");
  EXPECT_GE(TimedBonuses()->timeLeft, 299);
  EXPECT_FALSE(Player().TimeStop);
}

TEST_F(LevelItemsTest, TheBombIsNotOfferedBeforeItsLesson) {
  Player().PowerUpsState[PowerUpType::Bomb] = 1;
  Play(5);
  Player().PowerUpCounter[PowerUpType::Bomb] = 0;
  const std::string bomb = LevelBonus{LevelBonus::Kind::PowerUp, PowerUpType::Bomb}.Caption();
  Player().Tutorials = true;
  const auto isSold = [&] {
    for (int i = 0; i < 12; ++i) {
      Flow().ShowFormFromID(FORM_ID::POWER_UP_REFILL_WINDOW);
      Advance(0.6f);
      if (TextOf("power_up_refill_window/Caption") == bomb) return true;
      Tap("NoThanks");
    }
    return false;
  };
  EXPECT_TRUE(isSold());
  Tap("NoThanks");
  Player().RemoveTutorialFromShowed("Tutorial_42");
  EXPECT_FALSE(isSold());
}

TEST_F(LevelItemsTest, TheRuneMapOpensWhenItIsBoughtAsAHeadStart) {
  Play(9);
  const std::string map = LevelBonus{LevelBonus::Kind::RuneMap}.Caption();
  for (int i = 0; i < 50 && !Player().EyeBallMapOpened; ++i) {
    Flow().ShowFormFromID(FORM_ID::POWER_UP_REFILL_WINDOW);
    Advance(0.6f);
    Tap(TextOf("power_up_refill_window/Caption") == map ? "SpendGems" : "NoThanks");
  }
  Advance(1);
  EXPECT_TRUE(IsOpen(FORM_ID::EYEBALL_MAP_WINDOW));
}

TEST_F(LevelItemsTest, EachBonusReachesTheLevel) {
  using Kind = LevelBonus::Kind;
  OwnAllPowerUps(0);
  Play(9);
  const int moves = LevelData().MoveCount;
  LevelBonus{Kind::ExtraMoves}.Grant();
  LevelBonus{Kind::PowerUp, PowerUpType::Tornado}.Grant();
  LevelBonus{Kind::RuneMap}.Grant();
  LevelBonus{Kind::DoubleStone}.Grant();
  Advance(1);
  EXPECT_EQ(LevelData().MoveCount, moves + 20);
  EXPECT_TRUE(IsUsable("PowerUpTornado") && Player().EyeBallMapOpened);
  Board().SetBoardValue(BoardValueType::BVT_ReceiveResource, static_cast<int>(ResourceType::Stone),
                        3);
  EXPECT_EQ(Player().SavedActiveLevelData.BoardData.CollectedResources[ResourceType::Stone], 6);

  Player().ClearSavedLevel();
  Player().TimedMode = true;
  Play(9);
  LevelBonus{Kind::StoppedClock}.Grant();
  Advance(1);
  const auto clock = [this] {
    Advance(2);
    return TextOf("Timer/TimeText");
  };
  const std::string stopped = clock();
  EXPECT_EQ(clock(), stopped);
  Scenes().FindComponent<PowerUpTimerPrefabScipt>()->Step(120);  // now counts a second per frame
  EXPECT_TRUE(AdvanceUntil([] { return Badges() == 0; }));
  EXPECT_NE(clock(), stopped);
}

TEST_F(LevelItemsTest, TheShopLeadsBackToEachWindowThatWasShortOfGems) {
  OwnAllPowerUps(0);
  Player().Gem = 0;
  Player().randomlevels.assign(30, 6);
  Play(20);
  const auto visitShop = [this](const char* price, const std::string& window, const char* text) {
    const std::string offered = TextOf(window + "/" + text);
    Tap(price);
    EXPECT_TRUE(Player().TimeStop) << window;
    Tap("shop/ButtonClose");
    EXPECT_TRUE(FindShown(window) && Player().TimeStop) << window;
    EXPECT_EQ(TextOf(window + "/" + text), offered);
    FeedKey("Escape");
    Advance(0.6f);
    EXPECT_FALSE(Flow().IsSomeWindow() || Player().TimeStop) << window;
  };
  Tap("PowerUpZoomBuy");
  visitShop("PowerupBuyButton", "powerup_buy", "NameText");
  Tap("FreezeBuyButton");
  visitShop("SingleItemGetButton", "buy_freezer_window", "Description");
  Flow().ShowFormFromID(FORM_ID::POWER_UP_REFILL_WINDOW);
  Advance(0.6f);
  visitShop("SpendGems", "power_up_refill_window", "Caption");
}

TEST_F(LevelItemsTest, TheFreezerIsTaughtRunsOutAndComesAgainAsAGift) {
  Player().FreezePowerupCount = 3;
  Player().randomlevels.assign(30, 6);
  Play(19);
  Player().Tutorials = true;
  Player().RemoveTutorialFromShowed("Tutorial_90");
  const auto listen = [this] {
    Advance(2);
    EXPECT_TRUE(Player().TimeStop);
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
  Advance(2);
  EXPECT_LT(TimedBonuses()->timeAndMovesFreezeTimeLeft, 60);

  Scenes().FindComponent<PowerUpTimerPrefabScipt>()->Step(60);  // now counts a second per frame
  EXPECT_TRUE(AdvanceUntil([] { return !TimedBonuses()->timeAndMovesFreezed; }));
  listen();
  Tap("confirm_window/ButtonBye");
  Advance(1);
  EXPECT_EQ(TextOf("FreezePowerUpObject/Count"), "3");
}

TEST_F(LevelItemsTest, WithoutTipsTheFreezerIsIntroducedOnlyOnce) {
  Player().randomlevels.assign(30, 6);
  Play(19);
  Player().RemoveTutorialFromShowed("Tutorial_90");
  EventManager::OnFreezeIntroduceNeeded.Call();
  Advance(2);
  for (int phrase = 0; phrase < 2; ++phrase) Tap("FreezePowerupIntroduceWindow/ClicksCatcher");
  EXPECT_FALSE(IsTipShowing("Tutorial_90"));
  EXPECT_TRUE(Player().IsTutorialShowed("Tutorial_90"));  // the next level shows its offer instead
  EXPECT_EQ(Player().FreezePowerupCount, 1);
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
  EXPECT_EQ(Badges(), 1u);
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
  EXPECT_EQ(TextOf("inventory/InventorySlot/Text"), "2");  // the first item shows no count
  Tap("inventory/InventoryButtonRight");
  EXPECT_FALSE(FindShown("inventory/InventoryButtonRight"));
  EXPECT_EQ(std::ranges::count_if(Scenes().Find("inventory")->GetAllInChildren<InventorySlot>(),
                                  [](const InventorySlot* slot) { return slot->Icon->IsActive(); }),
            2);
}

}  // namespace
