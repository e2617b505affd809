/*
 * Checks how daily quests are handed out, counted, replaced and queued, by moving the stopped
 * clock of PlayerTest and calling DailyQuestManager. The results are read back from the player's
 * data. NextDay drives the tests that need many days, while the first test sets the hours itself
 * to reach both sides of the 24 hour limit. The Christmas flag lives in the GameManager instance,
 * outside the player's data, so the fixture's destructor turns it off.
 */
#include <gmock/gmock.h>

#include <map>
#include <set>

#include "data/daily_quest_manager.h"
#include "tests/data/player_fixture.h"

namespace {

using enum DailyQuestType;

class DailyQuestTest : public PlayerTest {
 protected:
  DailyQuestTest() {
    Player().CurrentLevelNumber = 4;
    Player().CurrentQuests = {"bread", "boots"};
  }
  ~DailyQuestTest() override { GameManager::Instance()->ChristmasQuestIsAvailable = false; }

  const DailyQuest& NextDay() {
    // The extra tick puts the clock past ValidToTicks, which is exactly one day after the quest
    // was made.
    now += kTicksPerDay + 1;
    DailyQuestManager::TryGenerateNewQuest();
    return Player().CurrentDailyQuest;
  }
};

}  // namespace

TEST_F(DailyQuestTest, IsReplacedAfterItsDayUnlessItWaitsForItsClaim) {
  struct Case {
    const char* what;
    int level, hours, wins;
    bool isClaimed, isReplaced, isReady;
  };
  for (const Case& c : {Case{"a beginner's", 3, 48, 0, false, false, false},
                        Case{"still valid", 4, 23, 2, false, false, false},
                        Case{"unfinished", 4, 25, 2, false, true, false},
                        Case{"finished", 4, 99, 7, false, false, true},
                        Case{"claimed today", 4, 23, 3, true, false, false},
                        Case{"claimed yesterday", 4, 25, 3, true, true, false}}) {
    Settings().ResetSettings();
    Player().CurrentLevelNumber = c.level;
    DailyQuestManager::OnDailyQuestEvent(Win_X_levels, c.wins);
    DailyQuestManager::OnCollectResource(ResourceType::Gold, 50);
    EXPECT_EQ(Player().CurrentDailyQuest.CurrentAmount, std::min(c.wins, 3)) << c.what;
    Player().CurrentDailyQuest.IsCompleted = c.isClaimed;
    now += c.hours * 3600 * kTicksPerSecond;

    // This is the only manager call after the clock has moved, so the two checks below rely on it
    // to have replaced an expired quest.
    EXPECT_EQ(DailyQuestManager::IsDailyQuestReadyToComplete(), c.isReady) << c.what;
    EXPECT_EQ(Player().CurrentDailyQuest.QuestType != Win_X_levels, c.isReplaced) << c.what;
    EXPECT_EQ(Player().ShowTextMarkNEW, c.isReplaced) << c.what;
  }
}

TEST_F(DailyQuestTest, EveryKindComesOnceInARoundAndNeverTwiceInARow) {
  std::map<DailyRewardType, int> rewards;
  for (int round = 0; round < 100; ++round) {
    std::set<DailyQuestType> kinds;
    for (int day = 0; day < 23; ++day) {
      const DailyQuestType last = Player().CurrentDailyQuest.QuestType;
      const DailyQuest& quest = NextDay();
      ASSERT_NE(quest.QuestType, last);
      ASSERT_GE(quest.RequiredAmount, 2);
      ASSERT_EQ(quest.ValidToTicks, now + kTicksPerDay);
      kinds.insert(quest.QuestType);
      ++rewards[quest.Reward.RewardType1];
    }
    // 23 days with 23 different kinds mean that each kind came once. The set is sorted by enum
    // value, so rbegin is the highest kind seen.
    ASSERT_EQ(kinds.size(), 23u);
    ASSERT_EQ(*kinds.rbegin(), Complete_X_BonusGoals);
    ASSERT_FALSE(kinds.contains(Find_X_HiddenAreas)) << "a day's levels don't have that many";
  }
  EXPECT_NEAR(rewards[DailyRewardType::DRT_Gem], 2300 * 0.4, 80);
  EXPECT_NEAR(rewards[DailyRewardType::DRT_Stone], 2300 * 0.05, 40);
  EXPECT_NEAR(rewards[DailyRewardType::DRT_Refill_Timer], 2300 * 0.225, 70);
}

TEST_F(DailyQuestTest, AsksForAsManyVillagersQuestsAsAreOpen) {
  Player().CurrentQuests = {};
  for (int day = 0; day < 50; ++day) ASSERT_NE(NextDay().QuestType, Complete_X_Quests);
  Player().CurrentQuests = {"bread"};
  // The limit of 46 days is two rounds of 23, enough to use up a queue that was filled while no
  // villager's quest was open.
  int days = 0;
  while (NextDay().QuestType != Complete_X_Quests) ASSERT_LT(++days, 46);
  EXPECT_EQ(Player().CurrentDailyQuest.RequiredAmount, 1);
}

TEST_F(DailyQuestTest, ASeasonTakesEveryOtherDayUntilItEnds) {
  GameManager::Instance()->ChristmasQuestIsAvailable = true;
  // Days 0 to 20 start and end with candies, so a candy quest is current when the season ends
  // below.
  for (int day = 0; day < 21; ++day) {
    const DailyQuest& quest = NextDay();
    ASSERT_EQ(quest.QuestType == Collect_X_Candies, day % 2 == 0);
    if (quest.QuestType != Collect_X_Candies) continue;
    const int pieces = quest.RequiredAmount;
    const bool isGems = quest.Reward.RewardType1 == DailyRewardType::DRT_Gem;
    // Five pieces pay 15 gems or 3 of another reward, and two pieces pay 6 gems or 1, since 2 - 2
    // would pay nothing.
    EXPECT_EQ(quest.Reward.Amount1, isGems ? 3 * pieces : std::max(pieces - 2, 1));
  }

  GameManager::Instance()->ChristmasQuestIsAvailable = false;
  // Read before the removal, which makes the front of the queue the current quest.
  const DailyQuestType queued = Player().DailyQuestsQueue.front().QuestType;
  DailyQuestManager::RemoveQuestfromQueue(Collect_X_Pumpkins);
  EXPECT_EQ(Player().CurrentDailyQuest.QuestType, Collect_X_Candies);
  DailyQuestManager::RemoveQuestfromQueue(Collect_X_Candies);
  EXPECT_EQ(Player().CurrentDailyQuest.QuestType, queued);
}
