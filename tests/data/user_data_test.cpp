#include "data/user_data.h"

#include <algorithm>
#include <set>

#include "app/events/event_manager.h"
#include "data/lives.h"
#include "data/next_to_give.h"
#include "tests/data/player_fixture.h"

using UserDataTest = PlayerTest;
using enum ItemType;

TEST_F(UserDataTest, ANewPlayerHasTheStartValues) {
  const UserData& player = Player();
  EXPECT_EQ(player.CurrentLevelNumber, 1);
  EXPECT_EQ(player.SavedLevel, -1);
  EXPECT_EQ(player.Gem, 10);
  EXPECT_EQ(player.Lives, 5);
  EXPECT_EQ(player.randomlevels.size(), 112u);
  EXPECT_EQ(player.PowerUpsState.size(), 8u);
  EXPECT_EQ(player.PowerUpsState.begin()->first, PowerUpType::None);
  EXPECT_EQ(player.PowerUpsState.Get(PowerUpType::Zoom), -1);
  EXPECT_EQ(player.MinigamesProgress.size(), 15u);
  EXPECT_EQ((--player.MinigamesProgress.end())->first, EMinigameType::None);
  EXPECT_TRUE(player.ShowAds);
}

// ---- Lives

TEST_F(UserDataTest, ALifeComesBackForEachHalfHourAway) {
  constexpr std::int64_t kMinute = kHour / 60;
  const struct {
    int lives, minutesAgo, after, minutesToNext;
  } cases[] = {{2, 29, 2, 1}, {2, 65, 4, 25}, {2, 95, 5, 0}, {7, 95, 7, 0}, {2, -60, 2, 30}};
  for (const auto& [lives, minutesAgo, after, minutesToNext] : cases) {
    Player().Lives = lives;
    Player().LivesStartCounterTime = now - minutesAgo * kMinute;
    EXPECT_EQ(GrantDueLives(Player()), after - lives) << minutesAgo;
    EXPECT_EQ(Player().Lives, after) << minutesAgo;
    if (after >= 5) continue;
    EXPECT_EQ(TicksToNextLife(Player()), minutesToNext * kMinute) << minutesAgo;
  }
}

TEST_F(UserDataTest, OnlyTheFirstLifeThatIsTakenStartsTheWait) {
  Player().LivesStartCounterTime = 0;
  TakeLife();
  now += kHour / 6;
  TakeLife();
  EXPECT_EQ(Player().Lives, 3);
  EXPECT_EQ(TicksToNextLife(Player()), kHour / 3);
  Player().Lives = 0;
  TakeLife();
  EXPECT_EQ(Player().Lives, 0);
}

// ---- Possessions

TEST_F(UserDataTest, ResourcesAndItemsAreCountedApart) {
  UserData& player = Player();
  EventListener listener;
  int refreshes = 0;
  listener.On(EventManager::OnRefreshInvenoryItemCounterEvent, [&] { ++refreshes; });

  player.AddItem(Wood, 5);
  player.AddItem(Wood, 0);
  EXPECT_EQ(refreshes, 1);
  EXPECT_EQ(player.Resources.Get(ResourceType::Wood), 5);
  EXPECT_TRUE(player.InventoryItems.empty());
  player.Resources[ResourceType::Wood] = 12.7f;
  player.RemoveItem(Wood, 2);
  EXPECT_EQ(player.Resources.Get(ResourceType::Wood), 10);
  EXPECT_FALSE(player.RemoveItem(Wood, 50));
  EXPECT_EQ(player.GetItemsCount(Wood), 0);

  player.AddItem(Gold, 7);
  EXPECT_EQ(player.GetItemsCount(Gem), 7);  // gems are counted as gold

  player.AddItem(sword, 5);
  EXPECT_TRUE(player.RemoveItem(sword, 3));
  EXPECT_FALSE(player.RemoveItem(sword, 3));
  EXPECT_FALSE(player.InventoryItems.Contains(sword));
}

TEST_F(UserDataTest, GroupsAreTakenInTheirOrder) {
  UserData& player = Player();
  player.AddItem(sword, 1);
  player.AddItem(spear, 2);
  EXPECT_EQ(player.GetItemsCount("Weapons"), 3);
  EXPECT_EQ(player.GetItemsCount(bow, ItemGroup::weapons), 3);
  player.RemoveItemByGroup("weapons", 2);
  EXPECT_EQ(player.GetItemsCount(spear), 0);
  EXPECT_EQ(player.GetItemsCount(sword), 1);
  player.RemoveItemByGroup("weapons", 2);
  EXPECT_TRUE(player.InventoryItems.empty());
  EXPECT_TRUE(HasLogged("Not all chronicle runes removed"));
  player.RemoveItemByGroup("hats", 2);
  EXPECT_TRUE(HasLogged("Unknown group hats"));
}

TEST_F(UserDataTest, ItemsThatOpenQuestsNeedAreGivenLast) {
  UserData& player = Player();
  player.CurrentQuests = {"QUESTS.TitleText_1"};  // three loaves of bread
  player.AddItem(bread, 4);
  player.AddItem(fish, 1);
  for (const ItemType next : {bread, fish, bread}) {
    EXPECT_EQ(NextToGive(player, ItemGroup::food), next);
    player.RemoveItemByGroup("food", 1);
  }
  EXPECT_EQ(player.GetItemsCount(bread), 2);
  EXPECT_EQ(NextToGive(player, ItemGroup::weapons), None);
}

TEST_F(UserDataTest, ATributeLeavesTheItemsOfFinishedQuests) {
  UserData& player = Player();
  player.CurrentQuests = {"QUESTS.TitleText_1", "QUESTS.TitleText_3"};  // 3 bread, and 2 fish
  const struct {
    int bread, fish, left;
    ItemType next;
  } cases[] = {{2, 0, 2, bread}, {3, 0, 0, bread}, {3, 1, 1, fish}, {4, 2, 1, bread}};
  for (const auto& each : cases) {
    player.InventoryItems = {{bread, each.bread}, {fish, each.fish}};
    EXPECT_EQ(CountToGive(player, "food"), each.left) << each.bread << " " << each.fish;
    EXPECT_EQ(NextToGive(player, ItemGroup::food), each.next) << each.bread << " " << each.fish;
  }
  player.currentTribute = {.UpgradeName = "random", .RequiredItems = {{"food", 2}}};
  EXPECT_FALSE(Settings().IsAllItemsCollected());
  player.CurrentQuests.clear();
  EXPECT_TRUE(Settings().IsAllItemsCollected());
}

TEST_F(UserDataTest, TheLevelsBagIsAddedOnceWithoutToolsAndKeys) {
  using enum ItemType;
  Player().ObstacleItems = {bread, OB_rope, None, gold_treasure_chest_key, bread};
  Player().CopyItemsToInventory();
  Player().CopyItemsToInventory();
  EXPECT_EQ(Player().InventoryItems, (OrderedMap<ItemType, int>{{bread, 2}}));
}

// ---- Levels

TEST_F(UserDataTest, AWonLevelIsReportedOnceAndLeavesAFreshStart) {
  UserData& player = Player();
  std::vector<LevelWin> wins;
  ThePlayerServices().reportWin = [&](const LevelWin& win) { wins.push_back(win); };
  player.CurrentLevelNumber = 3;
  player.Resurrections = 2;
  player.Attempts = 4;
  player.SavedLevel = 3;
  player.IsLevelSaved = true;
  player.MakeTheMinigameCompleted(EMinigameType::Pipes, 2);
  player.OnWinLevel("3");

  ASSERT_EQ(wins.size(), 1u);
  EXPECT_EQ(wins[0].resurrections, 2);
  EXPECT_EQ(wins[0].attempts, 4);
  EXPECT_EQ(player.Resurrections, 0);
  EXPECT_EQ(player.ResurrectionsWithGems, 1);
  EXPECT_EQ(player.SavedLevel, -1);
  EXPECT_EQ(player.MinigamesProgress.Get(EMinigameType::Pipes), 2);
  EXPECT_EQ(player.CurrentDailyQuest.CurrentAmount, 1);
  EXPECT_EQ(player.randomlevels[1], 0);
  EXPECT_EQ(player.randomlevels[2], 3);
  EXPECT_TRUE(Backups().Has("TX_backup"));
}

TEST_F(UserDataTest, LevelsBeyondTheLastAreReplayedInBlocks) {
  UserData& player = Player();
  player.randomlevels.resize(12);  // the number of levels when the player began
  player.CurrentLevelNumber = 13;
  EXPECT_EQ(player.GetNeededRandomLevelIndex(), 13);
  player.CurrentLevelNumber = 112 + 20 + 1;  // the first one after the easier levels
  EXPECT_GE(player.GetNeededRandomLevelIndex(), 31);
  std::set<int> easier(player.randomlevels.begin() + 112, player.randomlevels.begin() + 132);
  EXPECT_EQ(easier.size(), 20u);
  EXPECT_EQ(*easier.begin(), 11);
  EXPECT_EQ(*easier.rbegin(), 30);

  player.SetNewTimer(100, 2);
  EXPECT_TRUE(player.TimeForLevel == 82 || player.TimeForLevel == 118) << player.TimeForLevel;
}

// ---- Daily rewards

TEST_F(UserDataTest, DailyRewardsFollowTheirRules) {
  constexpr int kPairs[][2] = {{10, 40}, {21, 87}, {33, 133}, {45, 180}, {56, 227}, {68, 273}};
  constexpr int kWithRefill[] = {50, 75, 100, 125, 150, 175};
  const auto isRefill = [](DailyRewardType type) {
    return type == DailyRewardType::DRT_Refill_PowerUp || type == DailyRewardType::DRT_Refill_Timer;
  };
  for (std::uint64_t seed = 0; seed < 200; ++seed) {
    GameRandom().Seed(seed);
    Player().GenerateNewDailyRewardsTable();
    const auto& days = Player().DailyRewardsTable;
    ASSERT_EQ(days.size(), 7u);
    for (std::size_t i = 0; i < 6; ++i) {
      const DailyReward& day = days[i];
      EXPECT_EQ(day.Collected, i == 0 ? 0 : -1);
      if (i > 0) {
        EXPECT_FALSE(day.RewardType1 == days[i - 1].RewardType1 &&
                     day.RewardType2 == days[i - 1].RewardType2);
      }
      EXPECT_FALSE(isRefill(day.RewardType2));
      if (day.RewardType1 == DailyRewardType::None) {
        EXPECT_EQ(day.RewardType3, DailyRewardType::DRT_Gem);
        EXPECT_TRUE(day.Amount3 == 1 || day.Amount3 == 2);
      } else if (isRefill(day.RewardType1)) {
        EXPECT_GE(day.DayNum, 4);
        EXPECT_NE(day.RewardType2, DailyRewardType::DRT_Gem);
        EXPECT_EQ(day.Amount2, kWithRefill[i]);
      } else if (day.RewardType1 != DailyRewardType::DRT_Gem) {
        EXPECT_EQ(day.Amount1, kPairs[i][0]);
        EXPECT_EQ(day.Amount2, kPairs[i][1]);
      }
    }
    EXPECT_EQ(days[6].RewardType1, DailyRewardType::DRT_Gem);
    EXPECT_TRUE(isRefill(days[6].RewardType3));
  }
}

TEST_F(UserDataTest, TheNextDayOpensADayAfterTheClaim) {
  UserData& player = Player();
  player.RefreshDailyRewardsTable();
  const auto claim = [&](std::size_t day) {
    player.DailyRewardsTable[day - 1].Collected = DailyReward::Claimed;
    player.lastLoginDateTicks = now;
  };
  const auto state = [&](std::size_t day) { return player.DailyRewardsTable[day - 1].Collected; };
  for (std::size_t day : {1, 2, 3}) claim(day);

  now += 23 * kHour;
  player.RefreshDailyRewardsTable();
  EXPECT_EQ(state(4), DailyReward::Locked);
  now += 2 * kHour;
  player.RefreshDailyRewardsTable();
  EXPECT_EQ(state(4), DailyReward::Claimable);
  now += 25 * kHour;
  player.RefreshDailyRewardsTable();
  EXPECT_EQ(state(5), DailyReward::Locked);

  EventListener listener;
  std::string action;
  listener.On(EventManager::OnManageMedallions,
              [&](const EventData& data) { action = data.Get<std::string>("action"); });
  for (std::size_t day : {4, 5, 6, 7}) claim(day);
  now += 25 * kHour;
  player.RefreshDailyRewardsTable();
  EXPECT_EQ(action, "check");
  EXPECT_EQ(state(1), DailyReward::Claimable);
  EXPECT_EQ(state(2), DailyReward::Locked);
}

TEST_F(UserDataTest, ATableOfThirtyDaysKeepsItsFirstSix) {
  UserData& player = Player();
  player.DailyRewardsTable.assign(30, {});
  for (int day = 0; day < 6; ++day) {
    player.DailyRewardsTable[static_cast<std::size_t>(day)] = {
        .DayNum = day + 1, .Amount1 = 77, .Collected = 1};
  }
  player.RefreshDailyRewardsTable();
  ASSERT_EQ(player.DailyRewardsTable.size(), 7u);
  EXPECT_EQ(player.DailyRewardsTable[5].Amount1, 77);
  EXPECT_EQ(player.DailyRewardsTable[6].Collected, DailyReward::Claimable);
}

// ---- Quests

TEST_F(UserDataTest, QuestsAreOfferedInTheirOrder) {
  UserData& player = Player();
  const auto takeNext = [&] {
    EXPECT_TRUE(player.SetActiveNextQuest());
    const std::string id = player.CurrentQuests.back();
    player.CompleteQuest(player.CurrentQuests.back());
    return id;
  };
  player.AllRegularQuestsUsed = true;  // set by an older release with fewer quests
  for (const Quest& quest : Catalogue().QuestsData.GetQuestsByType(QuestType::Regular)) {
    EXPECT_EQ(takeNext(), quest.Name);
  }
  player.CurrentLevelNumber = Consts::LEVELS_COUNT;

  // Designed and random quests alternate, and five random ones are always ready.
  const auto isRandom = [](const std::string& id) {
    return id.find("Random") != std::string::npos;
  };
  EXPECT_FALSE(isRandom(takeNext()));
  const std::string first = takeNext();
  EXPECT_TRUE(isRandom(first) && first.ends_with("-0")) << first;
  EXPECT_FALSE(isRandom(takeNext()));
  EXPECT_EQ(player.RandomQuests.size(), 5u);
  EXPECT_EQ(player.CurrentRandomQuests.size(), 5u);
  EXPECT_EQ(player.RandomQuestIndex, 6);
  EXPECT_TRUE(takeNext().ends_with("-1"));
  takeNext();
  EXPECT_TRUE(takeNext().ends_with("-6")) << "it took the place of the first one";

  // The last designed quests wait for the end of the campaign or of the village.
  player.CurrentLevelNumber /= 2;
  EXPECT_TRUE(isRandom(takeNext()));
  for (const EnumName& building : NamesOf(UpgradeName()).last(28)) {
    Settings().SetUpgradeProgress(std::string(building.name), QPlayerSettings::kBuilt);
  }
  EXPECT_FALSE(isRandom(takeNext()));
  EXPECT_FALSE(isRandom(takeNext())) << "too few buildings are left for an errand in between";

  while (player.CurrentQuests.size() < 3) ASSERT_TRUE(player.SetActiveNextQuest());
  EXPECT_FALSE(player.SetActiveNextQuest());
}

TEST_F(UserDataTest, AQuestTakesWhatItAsksFor) {
  UserData& player = Player();
  const std::string id = "QUESTS.TitleText_1";  // three loaves of bread
  player.CompleteQuest(id);
  EXPECT_TRUE(HasLogged("Quest QUESTS.TitleText_1 not exists in CurrentQuests list"));
  player.AddQuest(id);
  player.AddItem(bread, 4);
  EXPECT_TRUE(player.IsCanCompleteQuest(id));
  player.CompleteQuest(id);
  EXPECT_EQ(player.GetItemsCount(bread), 1);
  EXPECT_EQ(player.CompletedQuests, std::vector{id});

  player.AddItem(bread, 4);
  player.AddQuest("A quest that an older release had");
  player.CompleteQuest("A quest that an older release had");
  EXPECT_EQ(player.GetItemsCount(bread), 5);
}

TEST_F(UserDataTest, SomeTutorialsAreNeverRecorded) {
  Player().SetTutorialShowed("Tutorial_21");
  Player().SetTutorialShowed("Tutorial_22");
  Player().SetTutorialShowed("Tutorial_22");
  EXPECT_EQ(Player().TutorialsShowed, std::vector<std::string>{"Tutorial_22"});
}

// ---- The village

TEST_F(UserDataTest, NeededItemsLeaveOutWhatIsOwned) {
  UserData& player = Player();
  Catalogue().QuestsData.Quests.push_back(Catalogue().QuestsData.GetGuest("QUESTS.TitleText_1"));
  Catalogue().QuestsData.Quests.back().Name = "Again";
  player.CurrentQuests = {"QUESTS.TitleText_1", "Again"};
  player.AddItem(bread, 2);
  player.CurrentDailyQuest.QuestType = DailyQuestType::Collect_X_Pumpkins;
  player.CurrentDailyQuest.RequiredAmount = player.CurrentDailyQuest.CurrentAmount = 10;
  EXPECT_EQ(Settings().GetItemsNeeded(),
            (OrderedMap<ItemType, int>{{bread, 4}, {special_item_pumpkin, 0}}));
  Catalogue().QuestsData.Quests.pop_back();
}

TEST_F(UserDataTest, ABuildingIsPaidInThreeResourcesAndGivesItsBonus) {
  UserData& player = Player();
  player.Resources = {
      {ResourceType::Gold, 100}, {ResourceType::Wood, 100}, {ResourceType::Stone, 100}};
  EventListener listener;
  std::vector<int> totals;
  listener.On(EventManager::OnResourceCollectedEvent,
              [&](const EventData& data) { totals.push_back(data.Get<int>("amount")); });
  const UpgradeItem block = Catalogue().UpgradesData.GetUpgrade(UpgradeName::ChoppingBlock);
  player.RemoveResourcesForUpgrade(block);
  EXPECT_EQ(totals, (std::vector{60, 50, 65}));
  player.ReceiveBonusForUpgrade(block);
  EXPECT_EQ(player.ChipUpgrades.Get(1), 1);  // of wood

  player.PowerUpsState[PowerUpType::Bomb] = 1;  // already in use
  const UpgradeItem stove = Catalogue().UpgradesData.GetUpgrade(UpgradeName::Stove);
  player.ReceiveBonusForUpgrade(stove);
  EXPECT_EQ(player.PowerUpsState.Get(PowerUpType::Bomb), 1);
}

TEST_F(UserDataTest, APaidTributeOpensTheNextBuilding) {
  UserData& player = Player();
  const auto& tributes = Catalogue().TributesData.TributeItems;
  EventListener listener;
  std::vector<std::string> opened;
  listener.On(EventManager::OnNewUpgradeEvent,
              [&](const EventData& data) { opened.push_back(data.Get<std::string>("upgrade")); });
  player.CurrentLevelNumber = 8;
  player.TributeAchivedlevel = 7;
  for (std::size_t i : {5, 6}) Settings().SetUpgradeProgress(tributes[i].UpgradeName, 0);
  player.TributesCount = 4;
  Settings().CheckNewUpgrade();
  EXPECT_TRUE(opened.empty());
  player.TributesCount = 7;
  Settings().CheckNewUpgrade();
  EXPECT_EQ(opened, std::vector{tributes[4].UpgradeName});

  int windows = 0;
  ThePlayerServices().showTributeReward = [&] { ++windows; };
  player.TributesCount = 31;
  player.RandomTributeGemsReward = 12;
  Settings().CheckNewUpgrade();
  Settings().CheckNewUpgrade();
  EXPECT_EQ(player.Gem, 22);
  EXPECT_EQ(windows, 1);
}
