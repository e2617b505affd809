#include <gmock/gmock.h>

#include "board/steps/take_steps.h"
#include "features/blocks.h"
#include "features/item_placement.h"
#include "tests/features/feature_fixture.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// ---- Chests

LevelText ChestLevel(std::string_view type = "item") {
  LevelText level;
  level.Ground("Main", {"_________", "_________", "_________", "_________", "dd_______"});
  level.Layer("TreasureChests", {".........", "..ccccc..", "..ccCcc..", "..ccccc..", "........."},
              {{'C', {{"ChestType", type}}}, {'c', {}}});
  return level;
}
constexpr BoardPos kMiddle{4, 2}, kCorner{2, 1};

void UseKey() {
  EventManager::OnChestKeyUsedEvent.Call(
      {{"chestId", 0}, {"itemType", ItemType::gold_treasure_chest_key}});
}

}  // namespace

TEST(Chests, OpenForAKeyAndGiveWhatTheyHold) {
  FeatureBoard level(ChestLevel());
  HeardEvents popups(EventManager::OnShowTreasureChestPopupEvent);
  level.Press(kCorner);
  level.Seconds(0.25f);
  EXPECT_EQ(popups.calls.size(), 1u);

  level.board.GetCell(kMiddle)->HiddenItem = ItemType::lantern;
  level.player.ObstacleItems = {ItemType::gold_treasure_chest_key, ItemType::OB_rope};
  UseKey();
  UseKey();  // the window closed too late: no second key, no second count
  EXPECT_EQ(level.Goals().TrasureChestsOpened, 1);
  EXPECT_EQ(level.player.TreasureChestsUnlocked, 1);
  level.Seconds(2.3f);
  EXPECT_FALSE(level.At(4, 2).IsOpened);
  level.Seconds(0.2f);
  EXPECT_TRUE(level.At(4, 2).IsOpened);
  EXPECT_THAT(level.player.ObstacleItems, ElementsAre(ItemType::OB_rope));
  level.Seconds(1.5f + 2.1f);
  EXPECT_THAT(level.player.ObstacleItems, ElementsAre(ItemType::OB_rope, ItemType::lantern));
  EXPECT_EQ(level.Goals().CollectedItems, 0) << "items from chests don't count as hidden";
}

TEST(Chests, KeepTheirContentWhenTheLevelIsSaved) {
  FeatureBoard level(ChestLevel("revude"));
  level.board.GetCell(kMiddle)->HiddenItem = ItemType::Gem;
  EventManager::OnChestKeyUsedEvent.Call({{"chestId", 0}, {"revude", true}});
  const int gems = level.player.Gem;
  level.board.SaveCurrentLevel();
  EXPECT_GE(level.player.Gem, gems + 2);
  level.Seconds(10);
  EXPECT_LE(level.player.Gem, gems + 10);
  EXPECT_FALSE(level.Data().IsChestWorks);
}

TEST(Chests, HaveAKeyEachInTheirLevel) {
  LevelText level = ChestLevel();
  FeatureBoard board(std::move(level));
  EXPECT_EQ(board.At(0, 4).HiddenItem, ItemType::gold_treasure_chest_key);
  EXPECT_EQ(board.At(1, 4).HiddenItem, ItemType::None);
  FeatureBoard puzzle(ChestLevel("revude"));
  EXPECT_EQ(puzzle.At(0, 4).HiddenItem, ItemType::None);
}

// ---- Runes

namespace {

LevelText RuneLevel() {
  LevelText level;
  level.Ground("Main", {"_______", "_______", "_______", "_______", "_______"});
  level.Layer("Runes", {".......", "..R....", ".......", "....R..", "......."},
              {{'R', {{"isRune", ""}}}});
  return level;
}

void BreakRock(FeatureBoard& level, int x, int y) {
  level.board.AddParalelAction(std::make_shared<GetTileAction>(level.board, level.At(x, y)));
  level.Frames(3);
}

}  // namespace

TEST(Runes, AreFreedWhenAllRockAroundThemIsBroken) {
  FeatureBoard level(RuneLevel());
  level.player.ChronicleRunesOnlvl.clear();
  EXPECT_EQ(level.Goals().ItemsInStonesTotal, 2);
  const ItemType rune = level.At(2, 1).HiddenItem;
  for (int y = 0; y <= 2; ++y) {
    for (int x = 1; x <= 3; ++x) {
      EXPECT_EQ(level.Goals().ItemsInStonesCollected, 0);
      if (x != 2 || y != 1) BreakRock(level, x, y);
    }
  }
  EXPECT_EQ(level.Goals().ItemsInStonesCollected, 1);
  EXPECT_EQ(level.player.GetItemsCount(rune), 1);
  EXPECT_EQ(level.At(2, 1).CellType, CellType::CT_Normal);
  level.board.SetMustRefresh(RefreshType::RT_Normal);
  level.Seconds(3);
  EXPECT_TRUE(level.At(2, 1).IsChip());
  EXPECT_EQ(level.Goals().ItemsInStonesCollected, 1);
}

TEST(Runes, ReplaceGroundThatWouldBeAGoal) {
  LevelText level;
  level.Ground("Main", {"ggggg", "ggggg", "ggggg"});
  level.Layer("Runes", {".....", ".R...", "....."}, {{'R', {{"isRune", ""}}}});
  FeatureBoard board(std::move(level));
  EXPECT_EQ(board.Goals().GroundTilesTotal, 6);
  EXPECT_EQ(board.Goals().TotalGrass, 6);
  EXPECT_EQ(board.Data().ValidTiles, 6);
}

TEST(Runes, TooManyBecomePlainRock) {
  LevelText level;
  level.Ground("Main", {"_________", "_________", "_________"});
  level.Layer("Runes", {".........", ".R.....R.", "........."}, {{'R', {{"isRune", ""}}}});
  FeatureBoard board(std::move(level), 1);  // its only rune is in the first rock
  EXPECT_EQ(board.At(1, 1).HiddenItem, ItemType::CronicleRune5);
  EXPECT_EQ(board.At(7, 1).HiddenItem, ItemType::None);
  EXPECT_EQ(board.At(7, 1).TileType, TileType::TT_ItemRock);
  EXPECT_TRUE(board.At(7, 1).IsChip());
}

// ---- Hidden items

TEST(Items, ArePlannedByLevelAndRoom) {
  const ItemPlan plan = PlanItems(20, 200, 40, 10, true);
  EXPECT_EQ(plan.pots, 3);
  EXPECT_EQ(plan.universalCharges, 3);
  EXPECT_EQ(plan.needed, 4);
  EXPECT_EQ(plan.others, 2);
  EXPECT_EQ(plan.groundCells, 5);
  EXPECT_EQ(plan.blockerCells, 2);
  for (const auto& [level, most] : std::vector<std::pair<int, int>>{
           {4, 0}, {15, 20}, {16, 25}, {20, 22}, {30, 15}, {41, 6}, {80, 6}}) {
    EXPECT_EQ(PlanItems(level, 4000, 0, 0, true).groundCells, most) << level;
  }
}

TEST(Items, NamedByTheMapAreApartAndInTheirArea) {
  LevelText level;
  level.Ground("Main", {"ddddd___", "ddddd___", "ddddd___"});
  level.Ground("New-2", {"......gg", "......gg", "......gg"},
               {{"putitem1", "ob_rope"}, {"putitem2", "treasure_chest_key"}, {"putitem3", "oops"}});
  FeatureBoard board(std::move(level), 3);
  std::vector<ItemType> items;
  std::vector<int> rows;
  for (const Cell& cell : board.board.Cells()) {
    if (cell.HiddenItem == ItemType::None) continue;
    items.push_back(cell.HiddenItem);
    rows.push_back(cell.BoardPos.y);
    EXPECT_EQ(cell.AreaIndex, 2);
  }
  // Depending on the place of the first item, there may be no room for the second.
  EXPECT_GE(items.size(), 1u);
  if (items.size() == 2) {
    EXPECT_EQ(std::abs(rows[1] - rows[0]), 2);
  }
  EXPECT_THAT(board.Data().MandatoryItems, ElementsAre(ItemType::OB_rope));
}

// A tool that can't be reached yet must not replace what the last open tile hides.
TEST(Items, KeepTheirPlaceWhenToolsAreElsewhere) {
  LevelText level;
  level.Ground("Main", {"g_____"});
  level.Ground("New-2", {".....g"}, {{"putitem1", "ob_rope"}});
  FeatureBoard board(std::move(level), 3);
  board.At(0, 0).HiddenItem = ItemType::lantern;
  board.board.AddParalelAction(std::make_shared<GetTileAction>(board.board, board.At(0, 0)));
  board.Seconds(2.1f);
  EXPECT_THAT(board.player.ObstacleItems, ElementsAre(ItemType::lantern));
  EXPECT_EQ(board.At(5, 0).HiddenItem, ItemType::OB_rope);
  EXPECT_THAT(board.Data().MandatoryItems, ElementsAre(ItemType::OB_rope)) << "not found yet";
}

TEST(Items, AreCountedOnceAndCanAllBeFound) {
  Catalogue().XMLItemsData = {};
  for (int i = 0; i < 20; ++i) {
    Catalogue().XMLItemsData.AddItem(
        {.ItemType = ItemType{static_cast<int>(ItemType::anvil) + i}, .InGroundTiles = true});
  }
  for (std::uint64_t seed = 1; seed <= 10; ++seed) {
    LevelText level;
    level.Ground("Main", LevelText::Rows(20, "gggggggggggXXXXXXXXXX"));
    FeatureBoard board(std::move(level), 9, {}, seed);
    HeardEvents achieved(EventManager::OnBonusGoalAchieved);
    int hidden = 0;
    for (const Cell& cell : board.board.Cells()) hidden += cell.HiddenItem != ItemType::None;
    ASSERT_GT(hidden, 0);
    EXPECT_EQ(board.Goals().TotalItems, hidden);
    for (Cell& cell : board.board.Cells()) {
      if (cell.HiddenItem != ItemType::None) {
        board.board.SetBoardValue(BoardValueType::BVT_TileGet, 1, 3, cell.BoardPos);
      }
    }
    EXPECT_EQ(board.Goals().CollectedItems, hidden);
    ASSERT_EQ(achieved.calls.size(), 1u);
    EXPECT_EQ(achieved.calls[0].Get<std::string>("type"), "itemsCollected");
    for (const Cell& cell : board.board.Cells()) EXPECT_FALSE(cell.GlowEffect);
  }
  EXPECT_EQ(Catalogue().XMLItemsData.ItemsInGroundTiles.size(), 20u) << "the next level needs them";
}

TEST(Items, GoWhereTheyBelong) {
  LevelText level;
  level.Ground("Main", {"dddd"});
  FeatureBoard board(std::move(level), 3);
  const auto find = [&](int x, ItemType item) {
    board.At(x, 0).HiddenItem = item;
    board.board.SetBoardValue(BoardValueType::BVT_TileGet, 1, 2, {x, 0});
  };
  board.player.PowerUpsState = {{PowerUpType::Tornado, 0}, {PowerUpType::Wind, -1}};
  find(0, ItemType::Insta_universal);
  find(1, ItemType::OB_rope);
  find(2, ItemType::refill_timer);
  board.Seconds(1.9f);
  EXPECT_THAT(board.player.ObstacleItems, IsEmpty());
  board.Seconds(1.3f);
  EXPECT_EQ(board.player.PowerUpCounter.Get(PowerUpType::Tornado), 1);
  EXPECT_THAT(board.player.ObstacleItems, ElementsAre(ItemType::OB_rope));
  EXPECT_EQ(board.player.GetItemsCount(ItemType::refill_timer), 1);

  // No power-up needs a charge now: the find becomes something else.
  find(3, ItemType::Insta_universal);
  board.board.SaveCurrentLevel();
  const float resources = board.Collected(ResourceType::Gold) +
                          board.Collected(ResourceType::Wood) +
                          board.Collected(ResourceType::Stone);
  EXPECT_GE(resources, 50);
}

TEST(Items, PotsShowWhatTheyPayWhileAResourceIsDoubled) {
  LevelText level;
  level.Ground("Main", {"dddddddddddd"});
  FeatureBoard board(std::move(level), 3);
  board.Data().doubleResouceTimerData = {.isPowerUpRefillTimer = true,
                                         .resourceType = ResourceType::Wood};
  HeardEvents pots(EventManager::OnResourcePotCollectedEvent);
  for (int x = 0; x < 12; ++x) {
    board.At(x, 0).HiddenItem = ItemType::RP_wood;  // or any other pot, by chance
    board.board.SetBoardValue(BoardValueType::BVT_TileGet, 1, 2, {x, 0});
  }
  board.Seconds(5);
  int shown = 0;
  for (const EventData& pot : pots.calls) shown += pot.Get<int>("count");
  ASSERT_GT(board.Collected(ResourceType::Wood), 0);
  EXPECT_EQ(board.Collected(ResourceType::Gold) + board.Collected(ResourceType::Wood) +
                board.Collected(ResourceType::Stone),
            static_cast<float>(shown));
}

TEST(Items, TheFirstChargeWaitsForItsTipIfThatShows) {
  for (const bool shows : {true, false}) {
    LevelText level;
    level.Ground("Main", {"dddd"});
    FeatureBoard board(std::move(level), 3);
    board.player.Tutorials = true;
    board.player.PowerUpsState = {{PowerUpType::Tornado, 0}};
    EventListener tip;
    tip.On(EventManager::OnItemCollectedShowAnimaion, [&](const EventData& find) {
      if (shows && find.Has("tutor22")) board.player.SetTutorialShowed("Tutorial_22");
    });
    board.At(0, 0).HiddenItem = ItemType::Insta_universal;
    board.board.SetBoardValue(BoardValueType::BVT_TileGet, 1, 2, {0, 0});
    board.Seconds(5);
    EXPECT_EQ(board.player.PowerUpCounter.Get(PowerUpType::Tornado), shows ? 0 : 1);
    EventManager::OnNeedTutor22Event.Call();
    board.Seconds(2);
    EXPECT_EQ(board.player.PowerUpCounter.Get(PowerUpType::Tornado), 1);
  }
}

TEST(Runes, PointTheCompassToTheNearestOne) {
  UserData owner;
  owner.UpgradeCompass = true;
  FeatureBoard level(RuneLevel(), 7, owner);
  HeardEvents needle(EventManager::OnCompasArrowEvent);
  level.Match({});
  EXPECT_EQ(needle.calls.back().Get<BoardPos>("cell"), (BoardPos{2, 1}));
  for (const Cell* rock : CellsOfBlock(level.board, {1, 0}, {3, 3})) {
    if (rock->BoardPos != BoardPos{2, 1}) BreakRock(level, rock->BoardPos.x, rock->BoardPos.y);
  }
  level.Match({});
  EXPECT_EQ(needle.calls.back().Get<BoardPos>("cell"), (BoardPos{4, 3}));
}
