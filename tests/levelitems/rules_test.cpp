#include <gmock/gmock.h>

#include <set>

#include "app/consts.h"
#include "board/match_board_data.h"
#include "data/player_settings.h"
#include "features/item_kinds.h"
#include "levelitems/bag/bag_contents.h"
#include "levelitems/bag/inventory_ui_controller.h"
#include "levelitems/match_helper_tools.h"
#include "levelitems/offers/level_bonus.h"
#include "levelitems/popups/obstacle_demand.h"
#include "levelitems/popups/obstacle_move_button.h"
#include "levelitems/powerups/jump_charge.h"
#include "levelitems/powerups/power_up_arming.h"
#include "levelitems/timers/power_up_timer_prefab_scipt.h"

using testing::ElementsAre;

namespace {

TEST(MatchHelperTools, OnlyTheSevenPowerUpsHaveChargers) {
  EXPECT_EQ(MatchHelperTools::GetInstaForPowerUp(PowerUpType::Boots), ItemType::Insta_jump);
  EXPECT_EQ(MatchHelperTools::GetInstaForPowerUp(PowerUpType::None), ItemType::None);
  EXPECT_EQ(GetPowerUpForInsta(ItemType::Insta_universal), PowerUpType::None);
  UserData player;
  player.PowerUpsState[PowerUpType{8}] = 1;  // a new one, without a charger yet
  EXPECT_THAT(GetNeededInstaCharges(player), testing::IsEmpty());
  Random random;
  std::set<PowerUpType> drawn;
  for (int i = 0; i < 200; ++i) {
    drawn.insert(GetPowerUpForInsta(MatchHelperTools::GetRandomInstaCharger(random)));
  }
  EXPECT_EQ(drawn.size(), 7u);
  EXPECT_FALSE(drawn.contains(PowerUpType::None));
}

TEST(PowerUpArming, ASelectedOrRunningPowerUpBlocksOthers) {
  using enum PowerUpType;
  using enum PowerUpArming::Tap;
  PowerUpArming bar;
  bar.Select(Bomb);
  EXPECT_EQ(bar.WhatATapDoes(Lightning, true), Nothing);
  EXPECT_EQ(bar.WhatATapDoes(Wind, false), Nothing);
  bar.Unselect();

  bar.Fired(Zoom);
  EXPECT_EQ(bar.WhatATapDoes(Zoom, false), Nothing);
  EXPECT_EQ(bar.WhatATapDoes(Bomb, true), Select);

  bar.Fired(Morningstar);
  EXPECT_FALSE(bar.Unselect());
  EXPECT_FALSE(bar.CanDrag());
  EXPECT_EQ(bar.WhatATapDoes(Bomb, true), Nothing);
  EXPECT_EQ(bar.WhatATapDoes(Morningstar, false), Nothing);
  EXPECT_EQ(bar.WhatATapDoes(Wind, false), Fire);
  bar.Ended(Morningstar);
  EXPECT_TRUE(bar.Unselect());
  EXPECT_EQ(bar.WhatATapDoes(Bomb, true), Select);
}

TEST(JumpCharge, FillsFromCollectedResources) {
  const struct {
    ResourceType resource;
    int upgrade, units;
  } cases[] = {
      {ResourceType::Shield, 0, 100}, {ResourceType::Gold, 0, 300}, {ResourceType::Shield, 1, 50}};
  for (const auto& [resource, upgrade, units] : cases) {
    UserData player;
    player.StartFillerValue = 0;
    player.ChipUpgrades[4] = upgrade;
    for (int i = 1; i < units; ++i) JumpCharge(player).Gain(resource, 1);
    EXPECT_FALSE(player.Sunburst) << units;
    JumpCharge(player).Gain(resource, 1);
    EXPECT_TRUE(player.Sunburst) << units;
    JumpCharge(player).Gain(resource, 30);  // there is no room for it
    JumpCharge(player).Spend();
    EXPECT_EQ(player.StartFillerValue, 0);
    EXPECT_FALSE(player.Sunburst);
  }
}

TEST(JumpCharge, TheSecondStageIsKeptInTheRecord) {
  UserData player;
  player.JumpMeterx2 = true;
  JumpCharge(player).Gain(ResourceType::Shield, 40);
  JumpCharge(player).Spend();
  EXPECT_NEAR(player.StartFillerValue, 0.4f, 1e-5f);

  JumpCharge(player).FillStage();
  JumpCharge(player).FillStage();
  EXPECT_EQ(player.StartFillerValue, 2);
  JumpCharge(player).Spend();
  EXPECT_TRUE(player.Sunburst);

  player.StartFillerValue = 0.3f;  // an older save, with a jump from boots
  EXPECT_EQ(JumpCharge(player).Value(), 1);
}

TEST(CountdownSeconds, TakesASecondOnceMoreThanOneHasPassed) {
  CountdownSeconds countdown{15};
  std::vector<std::string> shown;
  while (countdown.left > 0) {
    countdown.Advance(0.5f);
    shown.push_back(countdown.Text());
  }
  ASSERT_EQ(shown.size(), 31u);
  EXPECT_THAT((std::array{shown[1], shown[2], shown[30]}), ElementsAre("00:15", "00:14", ""));
  EXPECT_EQ(CountdownSeconds{300}.Text(), "05:00");
}

TEST(LevelBonus, IsDrawnFromWhatTheLevelCanUse) {
  using enum LevelBonus::Kind;
  Settings().User = std::make_shared<UserData>();  // asked for its buildings
  UserData player;
  const auto kinds = [&](int level, bool isTimed, const std::vector<PowerUpType>& unfilled) {
    Random random;
    player.CurrentLevelNumber = level;
    player.TimedMode = isTimed;
    std::set<LevelBonus::Kind> drawn;
    for (int i = 0; i < 200; ++i) drawn.insert(LevelBonus::Draw(player, unfilled, random).kind);
    return drawn;
  };
  EXPECT_THAT(kinds(8, true, {}), ElementsAre(DoubleWood, DoubleStone, DoubleGold));
  EXPECT_THAT(kinds(9, true, {PowerUpType::Wind}),
              ElementsAre(PowerUp, DoubleWood, DoubleStone, DoubleGold, RuneMap, StoppedClock));
  EXPECT_THAT(kinds(9, false, {}),
              ElementsAre(DoubleWood, DoubleStone, DoubleGold, RuneMap, ExtraMoves));
  player.EyeBallMapOpened = true;
  EXPECT_THAT(kinds(9, false, {}), ElementsAre(DoubleWood, DoubleStone, DoubleGold, ExtraMoves));
  auto& buildings = Player().UpgradesProgress;
  for (int i = 0; i < Consts::MAX_UPGRADES; ++i) {
    buildings[std::to_string(i)] = QPlayerSettings::kBuilt;
  }
  EXPECT_THAT(kinds(112, false, {}), ElementsAre(ExtraMoves)) << "nothing is left to build";
}

TEST(BagContents, AToolOnItsWayIsInNoSlotWhileTheRecordStillHoldsIt) {
  using enum ItemType;
  BagContents bag;
  std::vector<ItemType> held{OB_pickaxe, bow, OB_pickaxe};
  EXPECT_FALSE(bag.TakeOut(OB_raft, held));
  EXPECT_TRUE(bag.TakeOut(OB_pickaxe, held));
  const auto oneLeft = ElementsAre(refill_powerup, refill_timer, bow, OB_pickaxe, None, None, None);
  EXPECT_THAT(bag.Slots(held), oneLeft);
  held.erase(held.begin());
  EXPECT_THAT(bag.Slots(held), oneLeft);
  held.push_back(OB_pickaxe);
  EXPECT_EQ(bag.Slots(held)[4], OB_pickaxe);
}

TEST(InventoryPages, HoldOnlyFinds) {
  OrderedMap<ItemType, int> owned{{ItemType::gold_treasure_chest_key, 1},
                                  {ItemType::refill_powerup, 2},
                                  {ItemType::CronicleRune10, 1},
                                  {ItemType::map, 0}};
  EXPECT_THAT(InventoryPages(owned), ElementsAre(testing::IsEmpty()));
  for (int i = 0; i < 29; ++i) owned[ItemType{static_cast<int>(ItemType::anvil) + i}] = 1;
  EXPECT_THAT(InventoryPages(owned), ElementsAre(testing::SizeIs(28), testing::SizeIs(1)));
}

TEST(ObstacleDemand, IsMetByWhatThePlayerOwnsAndHasCollected) {
  const struct {
    const char *type, *required, *priceKey;
    int price;  // the player has 100 of each
    bool hasTool, canBeMet;
    const char *button, *paidAs;
  } cases[] = {
      {"rockpile", "item", "", 0, false, false, "Use", ""},
      {"rockpile", "item", "", 0, true, true, "Use", ""},
      {"gate", "minigame", "", 0, false, true, "Solve", ""},
      {"watermill", "minigame", "", 0, false, true, "Fix", ""},
      {"river", "resource", "goldCount", 100, false, true, "Pay", "goldCount"},
      {"river", "resource", "goldCount", 101, true, false, "Pay", ""},
      {"stonebridge", "resource", "stoneCount", 90, false, true, "Build", "stoneCount"},
      {"waterfall", "resource", "woodCount", 90, false, false, "Build", ""},
      {"waterfall", "resource", "woodCount", 90, true, true, "Build", "riverwood"},
      {"waterfall", "item+resource", "woodCount", 101, true, false, "Build", ""},
      {"river", "item+resource", "woodCount", 90, false, false, "Build", ""},
      {"river", "item+resource", "woodCount", 90, true, true, "Build", "riverwood"},
      {"woodbridge", "item", "woodCount", 112, true, true, "Build", "riverwood"},
  };
  for (const auto& row : cases) {
    SCOPED_TRACE(testing::Message() << row.type << " " << row.required << " " << row.price);
    UserData player;
    const auto level = std::make_shared<MatchBoardData>();
    ObstacleUnlockingData& obstacle = level->ObstaclesData[1];
    obstacle.Type = row.type;
    obstacle.Required = row.required;
    obstacle.Item = "OB_rope";
    player.SetMatchBoardData(level, &level->BadgeStatistic);
    for (const ResourceType kind : {ResourceType::Gold, ResourceType::Wood, ResourceType::Stone}) {
      player.Resources[kind] = 40;
      player.SavedActiveLevelData.BoardData.CollectedResources[kind] = 60;
    }
    if (row.hasTool) player.ObstacleItems = {ItemType::OB_rope};
    const ObstacleDemand demand = ObstacleDemand::Read({{"obstacleId", 1},
                                                        {"type", row.type},
                                                        {"required", row.required},
                                                        {row.priceKey, row.price}},
                                                       player);
    EXPECT_EQ(demand.CanBeMet(), row.canBeMet);
    EXPECT_THAT(std::string(demand.ButtonKey()), testing::HasSubstr(row.button));
    EXPECT_EQ(demand.Payment().Get<int>(row.paidAs), row.canBeMet ? std::min(row.price, 100) : 0);
  }
}

TEST(ObstacleMoveButton, KeepsClearOfTheEdges) {
  EXPECT_EQ(ObstacleMoveButton::ClampPositionIntoScreen({-900, 500}, {1920, 1080}),
            (Vec2{-710, 340}));
  EXPECT_EQ(ObstacleMoveButton::ClampPositionIntoScreen({-300, 0}, {1920, 1080}), (Vec2{-300, 0}));
}

}  // namespace
