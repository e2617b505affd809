#include <gmock/gmock.h>

#include <array>

#include "board/steps/line_steps.h"
#include "features/powerups/power_ups_base.h"
#include "tests/features/feature_fixture.h"

using testing::ElementsAre;

namespace {

// An obstacle between the first area and a closed one. A path of three cells leads through it.
LevelText Crossing(std::string_view type, std::string_view action) {
  LevelText level;
  level.Ground("Main", {"_____.......", "_____.......", "________....", "_____......."});
  level.Ground("New-1", {".......g____", ".......g____", "........____", ".......g____"});
  level.Layer("Obstacle-1", {"....oooo....", "....oOoo....", "....ouuu....", "....oooo...."},
              {{'O', {{"obstacletype", type}}}, {'o', {}}, {'u', {{"unlockable", ""}}}},
              {{"unlockaction", action}});
  return level;
}

constexpr BoardPos kInside{5, 1}, kRim{4, 1};

void UseTool(std::string_view item) {
  EventManager::OnObstacleItemUsedEvent.Call({{"itemName", item}, {"obstacleId", 1}});
}
void GiveWay() {
  EventManager::OnPlayObstacleUnlockAnimEvent.Call({{"obstacleId", 1}});
}

}  // namespace

TEST(Obstacles, AskForWhatTheyCost) {
  struct Case {
    std::string_view type, action, priceKey;
    int least, most;
  };
  constexpr std::array<Case, 7> kCases = {{{"stonebridge", "resource", "stoneCount", 87, 106},
                                           {"river", "resources", "goldCount", 87, 106},
                                           {"river", "item+resource", "woodCount", 67, 86},
                                           {"waterfall", "resource", "woodCount", 67, 86},
                                           {"waterfall", "minigame", "woodCount", 67, 86},
                                           {"gate", "item", "", 0, 0},
                                           {"castle", "minigame", "", 0, 0}}};
  for (const Case& test : kCases) {
    FeatureBoard level(Crossing(test.type, test.action));
    HeardEvents shown(EventManager::OnShowObstaclePopupEvent);
    level.Press(kRim);
    level.Frames(5);
    ASSERT_EQ(shown.calls.size(), 1u) << test.type;
    const EventData& popup = shown.calls[0];
    EXPECT_EQ(popup.Get<int>("obstacleId"), 1);
    EXPECT_EQ(popup.Get<std::string>("required"), test.action);
    for (const std::string_view key : {"woodCount", "stoneCount", "goldCount"}) {
      EXPECT_EQ(popup.Has(key), key == test.priceKey) << test.type << " " << key;
    }
    EXPECT_GE(popup.Get<int>(test.priceKey), test.least);
    EXPECT_LE(popup.Get<int>(test.priceKey), test.most);
  }
}

TEST(Obstacles, OpenTheirAreaForATool) {
  Catalogue().XMLObstaclesData["forest"] = {"OB_hatchet", "unlock_forest"};
  FeatureBoard level(Crossing("forest", "item"));
  const ObstacleUnlockingData& forest = *level.Data().ObstaclesData.Find(1);
  EXPECT_EQ(forest.Item, "OB_hatchet");
  EXPECT_THAT(forest.ConnectedAreas, ElementsAre(0, 1));
  EXPECT_FALSE(level.At(10, 0).Visible);
  level.player.ObstacleItems = {ItemType::OB_rope, ItemType::OB_hatchet};
  level.Data().MandatoryItems = {ItemType::OB_hatchet};  // for another obstacle

  UseTool("OB_hatchet");
  GiveWay();
  level.Seconds(2.7f);
  EXPECT_FALSE(forest.Unlocked);
  level.Seconds(0.2f);
  EXPECT_TRUE(forest.Unlocked);
  EXPECT_TRUE(level.At(10, 0).Visible);
  EXPECT_TRUE(level.At(10, 0).IsOnMiniMap());
  EXPECT_FALSE(level.At(10, 0).Locked);
  EXPECT_THAT(level.player.ObstacleItems, ElementsAre(ItemType::OB_rope));
  EXPECT_THAT(level.Data().MandatoryItems, ElementsAre(ItemType::OB_hatchet)) << "still hidden";
  level.Seconds(4);
  EXPECT_TRUE(level.At(6, 2).IsChip()) << "chips fall onto the path that it opens";
  EXPECT_FALSE(level.At(6, 1).IsChip());

  level.player.IsLevelSaved = true;
  level.board.SaveCurrentLevel();
  FeatureBoard again(Crossing("forest", "item"), 7, level.player);
  EXPECT_TRUE(again.Data().ObstaclesData.Find(1)->Unlocked);
  EXPECT_TRUE(again.At(10, 0).Visible);
  EXPECT_TRUE(again.At(6, 2).IsChip());
}

TEST(Obstacles, AreChargedOnce) {
  FeatureBoard level(Crossing("woodbridge", "resource"), 5);
  level.player.SavedActiveLevelData.BoardData.CollectedResources[ResourceType::Wood] = 3;
  level.player.Resources[ResourceType::Wood] = 10;
  HeardEvents paid(EventManager::OnResourceCollectedEvent);
  GiveWay();
  GiveWay();
  level.board.SaveCurrentLevel();  // before the bridge is repaired
  EXPECT_TRUE(level.Data().ObstaclesData.Find(1)->Unlocked);
  GiveWay();
  level.Seconds(5);
  std::erase_if(paid.calls, [](const EventData& data) { return data.Has("count"); });  // matches
  ASSERT_EQ(paid.calls.size(), 1u);
  EXPECT_EQ(paid.calls[0].Get<int>("amount"), 8);
}

TEST(Obstacles, TakeNoMoreWoodThanThereIs) {
  FeatureBoard level(Crossing("woodbridge", "minigame"), 20);
  level.player.Resources[ResourceType::Wood] = 10;
  GiveWay();
  level.board.SaveCurrentLevel();
  const auto& collected = level.player.SavedActiveLevelData.BoardData.CollectedResources;
  EXPECT_EQ(collected.Get(ResourceType::Wood), -10);
}

TEST(Obstacles, HaveTheirMiddleWhereTheyAreDrawn) {
  LevelText level;
  const LevelText::Rows ground(8, "________________");
  level.Ground("Main", ground);
  LevelText::Rows rows(8, "................");
  rows[5] = rows[6] = "..........OOOO..";
  level.Layer("Obstacle-1", rows, {{'O', {{"obstacletype", "gate"}}}});
  rows[5] = rows[6] = "..OOOO..........";
  level.Layer("Obstacle-2", rows, {{'O', {{"obstacletype", "woodbridge"}}}});
  FeatureBoard board(std::move(level));
  const ObstacleUnlockingData& gate = *board.Data().ObstaclesData.Find(1);
  EXPECT_EQ(gate.Center, (BoardPos{12, 5}));
  EXPECT_EQ(board.Data().ObstaclesData.Find(2)->Center, (BoardPos{3, 5}));
  const Vec2 padlock = gate.GetBestVisibleOBCell();
  EXPECT_NEAR(padlock.x, 8.74f, 0.001f);
  EXPECT_NEAR(padlock.y, -4.56f, 0.001f);
}

// A faulty map costs one obstacle, not the game.
TEST(Obstacles, WithoutAPlaceAreLeftOut) {
  LevelText level;
  level.Ground("Main", {"____", "____"});
  level.Layer("Obstacle-3", {"oo..", "oo.."}, {{'o', {}}});
  FeatureBoard board(std::move(level));
  EXPECT_TRUE(board.Data().ObstaclesData.empty());
  board.Press({0, 0});
  board.Seconds(1);
}

TEST(Obstacles, OpenWhenTheSolvedPuzzleHasClosedAndThenOfferTheWayAcross) {
  FeatureBoard level(Crossing("castle", "minigame"));
  EventManager::OnPlayObstacleUnlockAnimEvent.Call(
      {{"obstacleId", 1}, {"noAnim", true}, {"covered", 2}});
  level.Seconds(1.9f);
  EXPECT_FALSE(level.At(10, 0).Visible);
  level.Seconds(6);
  EXPECT_TRUE(level.At(10, 0).Visible);
  HeardEvents buttons(EventManager::OnShowObstacleMoveButtonEvent);
  level.Press({6, 2});
  EXPECT_EQ(buttons.calls.size(), 0u) << "the path itself is played on";
  level.Press(kInside);
  EXPECT_EQ(buttons.calls.size(), 1u);
}

TEST(Crates, AreHitByAMatchBesideThemButNotDiagonally) {
  LevelText text;
  text.Ground("Main", {"_X___", "___X_", "___X_", "_____"});
  FeatureBoard level(std::move(text));
  level.Match({&level.At(0, 1), &level.At(1, 1), &level.At(2, 1)});
  level.Seconds(1);
  EXPECT_NE(level.At(1, 0).CellType, CellType::CT_Crate);
  EXPECT_NE(level.At(3, 1).CellType, CellType::CT_Crate);
  EXPECT_EQ(level.At(3, 2).CellType, CellType::CT_Crate);
}

TEST(Crates, CountOnceForTheQuestOfTheBlastThatBreaksThem) {
  using enum DailyQuestType;
  static constexpr BoardPos kMiddle{3, 3};
  const auto powerUp = [](PowerUpType type) {
    return [type](MatchBoard& board) {
      board.PowerUpWorker.AddParalelAction(PowerUpsBase::Create(type, kMiddle, board));
    };
  };
  const struct {
    const char* what;
    std::function<void(MatchBoard&)> strike;
    DailyQuestType countedFor;
  } cases[] = {
      {"an amphora",
       [](MatchBoard& board) {
         board.SetChip(*board.GetCell(kMiddle), MatchConsts::SCT_Amphora);
         board.BlowSpecialChip(*board.GetCell(kMiddle));
       },
       Destroy_X_CratesWithCreatedExplosives},
      {"two swapped into each other",
       [](MatchBoard& board) { BlastLine(board, *board.GetCell(kMiddle), BlowLineType::Vertical); },
       Destroy_X_CratesWithCreatedExplosives},
      {"dynamite", powerUp(PowerUpType::Bomb), Destroy_X_CratesWithPowerUps},
      {"lightning", powerUp(PowerUpType::Lightning), Destroy_X_CratesWithPowerUps},
      {"a tornado", powerUp(PowerUpType::Tornado), Destroy_X_CratesWithPowerUps},
      {"a match", [](MatchBoard& board) { board.OnMatch({}, {}, {board.GetCell(kMiddle)}); }, None},
  };
  for (const auto& [what, strike, countedFor] : cases) {
    for (const auto counted :
         {Destroy_X_CratesWithCreatedExplosives, Destroy_X_CratesWithPowerUps}) {
      LevelText text;
      text.Ground("Main", {"_______", "_______", "___X___", "_X_____", "___X___", "_______"});
      FeatureBoard level(std::move(text));
      DailyQuest& quest = level.player.CurrentDailyQuest;
      quest.QuestType = counted;
      quest.RequiredAmount = 100;
      strike(level.board);
      while (level.Goals().ClearedCrates == 0 || level.board.IsPowerUpStriking()) level.Frames(1);
      level.Seconds(0.1f);
      EXPECT_EQ(quest.CurrentAmount, counted == countedFor ? level.Goals().ClearedCrates : 0)
          << what;
    }
  }
}
