#pragma once

#include "data/save_records.h"

// The current player's daily quest. It expires after 24 hours, unless it is finished and its
// reward is still to be claimed.
struct DailyQuestManager {
  // ---- Progress. Only events of the current quest's kind count.
  static void OnDailyQuestEvent(DailyQuestType questType, int amount);
  static void OnCollectResource(ResourceType resource, int amount);
  static DailyQuestType KindOfMatch(int chipType);  // `None` for special chips

  // ---- The next quest
  static void TryGenerateNewQuest();          // if the current one has expired
  static bool IsDailyQuestReadyToComplete();  // calls `TryGenerateNewQuest` first
  static void RemoveQuestfromQueue(DailyQuestType dailyQuestToRemove);  // after its season

  // ---- Amounts and rewards
  static int GetQuestAmount(DailyQuestType questType);
  static DailyReward GetRandomReward();
  static DailyReward GetRewardEventDailyQuest(int pieces);
};
