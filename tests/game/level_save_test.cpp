// However a level is interrupted, the player ends up with the same as without that.
#include "app/events/event_manager.h"
#include "board/level_board.h"
#include "board/match_manager.h"
#include "data/level_in_play.h"
#include "tests/game/whole_game.h"

namespace {

struct Outcome {
  int gold, wood, lanterns, level, levelsCompleted, winsForQuest, openObstacles;
  bool isLevelSaved;
  bool operator==(const Outcome&) const = default;
};

void PrintTo(const Outcome& o, std::ostream* out) {
  *out << fmt::format(
      "gold {}, wood {}, lanterns {}, level {}, won {}, quest {}, open {}, saved {}", o.gold,
      o.wood, o.lanterns, o.level, o.levelsCompleted, o.winsForQuest, o.openObstacles,
      o.isLevelSaved);
}

class LevelSaveTest : public WholeGameTest {
 protected:
  static constexpr int kLevel = 5;  // its bridge takes 5 wood
  static constexpr int kFind = 30;

  LevelSaveTest() {
    Player().Tutorials = false;
    Player().Resources[ResourceType::Gold] = Player().Resources[ResourceType::Wood] = 100;
    Player().CurrentLevelNumber = kLevel;
    Settings().Save(SaveTo::Device);
    _events.On(EventManager::OnResourceCollectedEvent, TakeBackLuck);
    EnterLevel(kLevel);
  }

  // New chips that replace the bridge may match by chance. This takes such gains back.
  static void TakeBackLuck(const EventData& gain) {
    const int count = gain.Get<int>("count");
    if (count == kFind) return;
    auto& collected = Player().SavedActiveLevelData.BoardData.CollectedResources;
    collected[gain.Get<ResourceType>("type")] -= static_cast<float>(count);
  }

  static MatchBoard& Board() { return *LevelBoard(); }

  void Do(char step) {
    switch (step) {
      case 'c':  // collects
        Board().SetBoardValue(BoardValueType::BVT_ReceiveResource, int(ResourceType::Gold), kFind);
        return Player().ObstacleItems.push_back(ItemType::lantern);
      case 'p':  // pays
        EventManager::OnObstacleItemUsedEvent.Call({{"itemName", ""}, {"obstacleId", 1}});
        return EventManager::OnPlayObstacleUnlockAnimEvent.Call({{"obstacleId", 1}});
      case 'g':  // has met all goals, and plays on
        Player().LastLevelWinTrigger = true;
        return;
      case 'f':  // finishes
        return Flow().ShowFinishWindow();
      case 'w':  // presses the last button
        EventManager::OnFinishLevelButtonPressed.Call();
        Player().OnWinLevel(std::to_string(Player().CurrentLevelNumber));
        return Settings().Save();
      case 's':
        return Settings().Save();
      case 'a':  // looks away, and comes back
        Scenes().FocusChanged(false);
        return Scenes().FocusChanged(true);
      case 'l':  // leaves, and comes back
        Flow().TransitToScene(SCENE_ID::EMPTY_SCENE);
        Flow().SceneToTransit = SCENE_ID::VAZUR3;
        return Advance(8);
      case 'x':  // finishes, and is killed before the window has come in
        Flow().ShowFinishWindow();
        [[fallthrough]];
      case 'k':  // is killed, and started again
        TheLevelInPlay().Forget();
        Settings().LoadLocal();
        if (Player().CurrentLevelNumber == kLevel) EnterScene(SCENE_ID::VAZUR3);
    }
  }

  // As the next start of the program loads it
  Outcome StoredOutcome() {
    Flow().TransitToScene(SCENE_ID::MAINMENU);
    Settings().Save();
    Settings().LoadLocal();
    const UserData& player = Player();
    const SavedLevelData& saved = player.SavedActiveLevelData;
    return {
        player.GetItemsCount(ItemType::Gold),
        player.GetItemsCount(ItemType::Wood),
        player.GetItemsCount(ItemType::lantern) + saved.InGameInventoryItems.Get(ItemType::lantern),
        player.CurrentLevelNumber,
        player.LevelsCompleted,
        player.CurrentDailyQuest.CurrentAmount,
        static_cast<int>(saved.BoardData.OpenedObstacles.size()),
        player.IsLevelSaved};
  }

 private:
  EventListener _events;
};

struct Sequence {
  const char* steps;
  Outcome outcome;
};
constexpr Outcome kLeft{160, 95, 2, 5, 0, 0, 1, true}, kWon{160, 95, 2, 6, 1, 1, 0, false};

class LevelSequences : public LevelSaveTest, public testing::WithParamInterface<Sequence> {};

TEST_P(LevelSequences, EndAsIfNeverInterrupted) {
  for (const char step : std::string_view(GetParam().steps)) {
    Do(step);
    Advance(0.5f);
  }
  EXPECT_EQ(StoredOutcome(), GetParam().outcome) << GetParam().steps;
}

INSTANTIATE_TEST_SUITE_P(, LevelSequences,
                         testing::Values(Sequence{"cpc", kLeft}, Sequence{"csapsgacas", kLeft},
                                         Sequence{"clpsklc", kLeft}, Sequence{"capcsk", kLeft},
                                         Sequence{"csccpkpc", kLeft}, Sequence{"cpcfw", kWon},
                                         Sequence{"cgapcfaasffwas", kWon},
                                         Sequence{"clpcfsk", kWon}, Sequence{"cpscsxfwk", kWon},
                                         Sequence{"cpscsfk", kWon}, Sequence{"cpcfaw", kWon},
                                         Sequence{"cpcf", kWon}));

TEST_F(LevelSaveTest, GainsOfTheLastCascadeAfterTheWinAreKept) {
  Do('f');
  Advance(0.5f);
  Board().SetBoardValue(BoardValueType::BVT_ReceiveResource, int(ResourceType::Gold), kFind);
  Advance(2);  // the finish window is open and counting
  Do('k');
  EXPECT_EQ(Player().GetItemsCount(ItemType::Gold), 100 + kFind);
}

// If the program is killed, little of the play may be lost.
TEST_F(LevelSaveTest, PlayIsKeptEachMinuteAndWithAnOpenedObstacle) {
  const auto stored = [] {
    const auto save = Settings().StoredSave();
    return (*save->Users.Find(save->CurrentUser))->SavedActiveLevelData;
  };
  Advance(4);
  Tap("NoThanks");
  Do('c');
  Advance(60);
  EXPECT_EQ(stored().InGameInventoryItems.Get(ItemType::lantern), 1);
  Do('p');
  Advance(1);
  EXPECT_FALSE(LevelData().ObstaclesData[1].Unlocked) << "saving does not speed it up";
  Advance(6);
  EXPECT_EQ(stored().BoardData.OpenedObstacles.size(), 1u);
}

TEST_F(LevelSaveTest, GainsAreNotInTheStockDuringPlay) {
  for (const char step : {'c', 's', 'g', 'a'}) Do(step);
  EXPECT_EQ(Player().GetItemsCount(ItemType::Gold), 100);
}

TEST_F(LevelSaveTest, AProfileThatReplacesThePlayerGetsNothingFromTheLevel) {
  Do('c');
  Settings().LoadLocal();
  Advance(2);  // the board runs on
  Do('a');
  EXPECT_FALSE(Player().IsLevelSaved);
  EXPECT_EQ(Player().GetItemsCount(ItemType::Gold), 100);
}

TEST_F(LevelSaveTest, AFindInTheAirIsKeptWhenTheLevelFinishes) {
  Cell& cell = *Board().GetCell(Board().CenterPos());
  cell.HiddenItem = ItemType::lantern;
  Board().SetBoardValue(BoardValueType::BVT_CollectItem, 0, 0, cell.BoardPos);
  for (const char step : {'f', 'w'}) Do(step);
  EXPECT_EQ(Player().GetItemsCount(ItemType::lantern), 1);
}

TEST_F(LevelSaveTest, AnOpenedObstacleComesBackWithoutItsPadlock) {
  const auto padlocks = [] {
    return std::ranges::count_if(Scenes().Find("/Board")->Children(), [](const auto& picture) {
      return picture->IsActive() && picture->Name().starts_with("ObstacleLock");
    });
  };
  EXPECT_EQ(padlocks(), 1);
  for (const char step : {'p', 'l'}) Do(step);
  EXPECT_EQ(padlocks(), 1) << "that of the next obstacle";
}

}  // namespace
