#pragma once

#include "data/save_records.h"

// The current player's one task of the day. It is valid for 24 hours; a finished one waits for its
// claim however long that takes.
struct DailyQuestManager {
  // ---- Progress. What is not the present quest's kind is ignored.
  static void OnDailyQuestEvent(DailyQuestType questType, int amount);
  static void OnCollectResource(ResourceType resource, int amount);
  static DailyQuestType KindOfMatch(int chipType);  // `None` for what is no plain chip

  // ---- The next quest
  static void TryGenerateNewQuest();          // when the present one's day is over
  static bool IsDailyQuestReadyToComplete();  // looks for a new one first
  static void RemoveQuestfromQueue(DailyQuestType dailyQuestToRemove);  // its season is over

  // ---- What quests are made of
  static int GetQuestAmount(DailyQuestType questType);
  static DailyReward GetRandomReward();
  static DailyReward GetRewardEventDailyQuest(int pieces);
};
