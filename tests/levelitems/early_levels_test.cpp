// Lessons of the bag, the pop-ups and the offer in the first levels: none may leave the board dark.
#include "data/game_data.h"
#include "story/tips/edge_arrows.h"
#include "tests/levelitems/level_items_fixture.h"
#include "ui/pieces/canvas_places.h"

namespace {

class EarlyLevelsTest : public LevelItemsTest {
 protected:
  // Skips the tips at the level's start.
  void Learn(int level) {
    Play(level);
    Player().Tutorials = true;
  }
  bool Comes(const char* tip) {
    const bool came = AdvanceUntil([tip] { return IsTipShowing(tip); }, 12);
    Advance(1);
    return came;
  }
  // As if the land before the obstacle had been opened
  void ComeUpon(int obstacle, BoardPos from) {
    for (Cell* cell : LevelData().ObstaclesData[obstacle].Cells) {
      cell->HiddenParts.Remove(CellPart::Geometry);
    }
    Board().MoveCameraToPos(from, 0);
    Advance(2);
    EXPECT_TRUE(HasTutorialFader());
  }
};

TEST_F(EarlyLevelsTest, TheFirstKeyLeadsToItsChestAndTheFirstFindIsExplained) {
  Player().SetTutorialShowed("Tutorial_69");  // the first move is made
  Learn(2);
  ASSERT_TRUE(ShowTip("Tutorial_11"));
  Find(ItemType::gold_treasure_chest_key);
  EXPECT_FALSE(IsTipShowing("Tutorial_11")) << "the player has the key";
  ASSERT_TRUE(Comes("Tutorial_63"));
  Resume();
  ASSERT_TRUE(Comes("Tutorial_63")) << "for a player who left without opening it";
  const TreasureChest& chest = LevelData().TreasureChestsData.front();
  const auto touchChest = [&] {
    Touch(FromTop(Board().Camera().WorldToScreen(WorldPosOf(chest.Pos))));
    EXPECT_EQ(AlphaOfGroups(FindShown("Tutorial_63")), 0);
  };
  touchChest();
  Tap("treasure_chest_pop-up/ButtonClose");
  EXPECT_EQ(AlphaOfGroups(FindShown("Tutorial_63")), 1) << "a dark board needs its tip";
  touchChest();
  Tap("TCButtonOk");
  EXPECT_TRUE(chest.IsOpened);
  EXPECT_FALSE(HasTutorialFader());
  EXPECT_TRUE(AdvanceUntil([] { return !LevelData().IsChestWorks; }));

  ASSERT_TRUE(Comes("Tutorial_12")) << "for the item from the chest";
  EXPECT_TRUE(Bag().IsOpen());
  CloseTip("Tutorial_12");
  EXPECT_TRUE(AdvanceUntil([] { return !Bag().IsOpen(); }));  // a cascade may open it again
  EXPECT_TRUE(Comes("Tutorial_53"));
}

TEST_F(EarlyLevelsTest, ThePickaxeLessonHoldsTheBagOpenUntilTheRocksAreTapped) {
  Learn(4);
  Find(ItemType::OB_pickaxe);
  ASSERT_TRUE(AdvanceUntil([] { return IsTipShowing("Tutorial_28"); }));
  Advance(5);
  EXPECT_TRUE(Bag().IsOpen());
  constexpr float kShadow = 12;  // inside the picture of a panel
  EXPECT_GT(BoundsOnCanvas(*FindShown("Drawer")).y,
            BoundsOnCanvas(*FindShown("PowerUpsDock/Board")).Top() - kShadow)
      << "it doesn't cover the bar";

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

TEST_F(EarlyLevelsTest, TheBridgeAndTheForestTellWhatIsMissingAndWhenItIsThere) {
  Learn(5);
  ComeUpon(1, {20, 46});
  TouchObstacle(1);
  EXPECT_TRUE(Comes("Tutorial_72"));
  EXPECT_FALSE(HasTutorialFader());
  Tap("obstacle_pop-up/ButtonClose");
  const auto findWood = [](int amount) {
    Board().SetBoardValue(BoardValueType::BVT_ReceiveResource, static_cast<int>(ResourceType::Wood),
                          static_cast<float>(amount));
  };
  findWood(25);
  EXPECT_TRUE(Comes("Tutorial_73"));
  Resume();
  findWood(1);
  EXPECT_TRUE(Comes("Tutorial_73")) << "for a player who left before building it";
  const ObstacleUnlockingData& bridge = TouchObstacle(1);
  Tap("ButtonOk");
  EXPECT_TRUE(AdvanceUntil([&] { return bridge.Unlocked; }));
  Advance(3);
  EXPECT_FALSE(HasTutorialFader() || IsTipShowing("Tutorial_73"));

  ComeUpon(2, {32, 30});
  const ObstacleUnlockingData& forest = TouchObstacle(2);
  EXPECT_TRUE(Comes("Tutorial_75"));
  EXPECT_FALSE(HasTutorialFader());
  Tap("obstacle_pop-up/ButtonClose");
  EXPECT_TRUE(Comes("Tutorial_35")) << "the land has grown";
  Advance(10);
  EXPECT_TRUE(IsTipShowing("Tutorial_35"));
  LevelData().MovesUsed += 5;
  Advance(0.1f);
  EXPECT_FALSE(IsTipShowing("Tutorial_35")) << "the player goes on without the map";
  Find(ItemType::OB_hatchet);
  EXPECT_TRUE(Comes("Tutorial_76"));
  Advance(3);
  EXPECT_TRUE(Bag().IsOpen());  // the tip points into it
  TouchObstacle(2);
  Tap("ButtonOk");
  EXPECT_TRUE(AdvanceUntil([&] { return forest.Unlocked; }));
  EXPECT_FALSE(HasTutorialFader());
}

TEST_F(EarlyLevelsTest, TheBridgesTipStaysUntilAPlayerWhoCanBuildItDoes) {
  Player().Resources[ResourceType::Wood] = 50;
  Learn(5);
  ComeUpon(1, {20, 46});
  const ObstacleUnlockingData& bridge = TouchObstacle(1);
  Tap("obstacle_pop-up/ButtonClose");
  EXPECT_EQ(AlphaOfGroups(FindShown("Tutorial_45")), 1);
  TouchObstacle(1);
  Tap("ButtonOk");
  EXPECT_TRUE(AdvanceUntil([&] { return bridge.Unlocked; }));
  EXPECT_FALSE(HasTutorialFader() || IsTipShowing("Tutorial_45"));
}

TEST_F(EarlyLevelsTest, NoArrowCoversAnOpeningObstacleOrChest) {
  const auto sawArrow = [this](float seconds) {
    const auto isShown = [] {
      const auto* arrow = Scenes().FindComponent<WayPointArrow>();
      return arrow && arrow->IsVisible();
    };
    return AdvanceUntil(isShown, seconds);
  };
  constexpr struct {
    int level, obstacle;
    std::string_view type;
  } kOpenings[] = {{5, 2, "forest"}, {8, 2, "lians"}, {9, 1, "fortwall"}, {10, 2, "stonebridge"}};
  for (const auto& [level, id, type] : kOpenings) {
    SCOPED_TRACE(type);
    Play(level);
    const ObstacleUnlockingData& obstacle = LevelData().ObstaclesData[id];
    ASSERT_EQ(obstacle.Type, type);
    if (id == 2) Board().SetBoardValue(BoardValueType::BVT_UnlockObstacle, 1);
    Advance(6);
    Player().ObstacleItems.push_back(GameData::GetInventoryItemFromString(obstacle.Item));
    Player().Resources[ResourceType::Stone] = 500;
    Board().MoveCameraToPos(Board().FindTheNearesValidCell(obstacle.Center)->BoardPos, 0);
    Advance(1);
    Touch(FromTop(Board().Camera().WorldToScreen(WorldPosOf(obstacle.Center))));
    Tap("obstacle_pop-up/ButtonOk");
    EXPECT_FALSE(sawArrow(7));
    EXPECT_TRUE(obstacle.Unlocked);
    Player().ClearSavedLevel();
  }
  Play(2);
  Find(ItemType::gold_treasure_chest_key);
  Advance(2);
  const TreasureChest& chest = LevelData().TreasureChestsData.front();
  LookAtAndTouch(chest.Pos);
  Tap("TCButtonOk");
  EXPECT_FALSE(sawArrow(6)) << "not even while its find flies into the bag";
  EXPECT_TRUE(chest.IsOpened);
  EXPECT_TRUE(sawArrow(15)) << "then the arrow leads on";
}

TEST_F(EarlyLevelsTest, TheMillIsFixedByItsPuzzle) {
  Player().Gem = 5;
  Learn(6);
  ComeUpon(2, {48, 17});
  const ObstacleUnlockingData& mill = TouchObstacle(2);
  Tap("ButtonOk");
  Advance(1.5f);
  EXPECT_FALSE(HasTutorialFader() || IsTipShowing("Tutorial_78"));
  if (FindShown("InstructionsCatcher")) Tap("InstructionsCatcher");
  Tap("ButtonSkip");
  Tap("ButtonGemsSkip");
  EXPECT_TRUE(AdvanceUntil([&] { return mill.Unlocked; }));
  EXPECT_FALSE(Player().TimeStop || Flow().IsSomeWindow());
}

TEST_F(EarlyLevelsTest, SomeLessonsWaitUntilTheOfferHasClosed) {
  Player().Tutorials = true;
  for (const char* lesson : {"Tutorial_sparkles", "Tutorial_33"}) {
    Player().RemoveTutorialFromShowed(lesson);
  }
  Player().SetTutorialShowed("Tutorial_65");
  Play(7);
  EXPECT_TRUE(AdvanceUntil([] { return FindShown("GlowCellsTutor"); }, 4));
  engine.Touch(400, 400);  // ignored: it was meant for the board
  Advance(1);
  engine.Drag(400, 400, 500, 400);
  Advance(0.6f);
  EXPECT_TRUE(FindShown("GlowCellsTutor"));
  engine.Touch(400, 400);
  Advance(0.6f);
  EXPECT_FALSE(FindShown("GlowCellsTutor"));
  Player().ClearSavedLevel();
  Play(8);
  EXPECT_TRUE(Comes("Tutorial_33"));
  Player().ClearSavedLevel();
  Player().RemoveTutorialFromShowed("Tutorial_24");
  Play(5);
  EXPECT_FALSE(IsTipShowing("Tutorial_24"));  // the vein is out of sight
  Board().MoveCameraToPos(LevelData().ResourceVeinsData.front().Cells.front()->BoardPos, 0);
  EXPECT_TRUE(Comes("Tutorial_24"));
}

}  // namespace
