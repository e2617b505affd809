/*
 * Prepares the player's table of daily rewards and pays out of it. ValidateDailyRewardTable has to
 * run first, since ClaimDay accepts only days already marked Claimable. Claiming the last day of
 * the table also raises the medallion event and pays the gift of a completed set, and the save
 * comes after all of it.
 */
#include "shop/daily/login_track.h"

#include <algorithm>
#include <utility>

#include "app/events/event_manager.h"
#include "data/daily_quest_manager.h"
#include "data/player_settings.h"
#include "engine/machine/platform.h"
#include "shop/medallions/medallion_book.h"

void ValidateDailyRewardTable(UserData& player) {
  if (player.DailyRewardsTable.empty()) player.GenerateNewDailyRewardsTable();
  for (DailyReward& day : player.DailyRewardsTable) {
    // A day with only a first reward has it moved to the third place: amounts 50, 0, 0 become 0,
    // 0, 50. The third amount then keeps a second pass from moving it again.
    if (day.Amount2 == 0 && day.Amount3 == 0) {
      day.RewardType3 = std::exchange(day.RewardType1, DailyRewardType::None);
      day.RewardType2 = DailyRewardType::None;
      day.Amount3 = std::exchange(day.Amount1, 0);
    }
    if (day.Collected == DailyReward::Locked && day.DayNum <= player.gameDayCount) {
      day.Collected = DailyReward::Claimable;
    }
  }
}

bool HasOpenDay(const UserData& player) {
  const auto& days = player.DailyRewardsTable;
  return std::ranges::count(days, DailyReward::Claimable, &DailyReward::Collected) > 0;
}

std::optional<ClaimedDay> ClaimDay(std::size_t index) {
  UserData& player = Player();
  auto& days = player.DailyRewardsTable;
  if (index >= days.size() || days[index].Collected != DailyReward::Claimable) return std::nullopt;
  if (player.CurrentLevelNumber == 2) player.AddAnalyticsEvent("zz_001_100_claimdailyreward");
  days[index].Collected = DailyReward::Claimed;
  player.lastLoginDateTicks = LocalTicks();

  ClaimedDay claimed{RewardsOf(days[index])};
  Grant(claimed.rewards);
  TellCounters();
  if (index + 1 == days.size()) {
    MedallionBook book(player);
    // The count is taken before the event and compared after it. The book reads the player's
    // record by reference, so it sees an unlock made through another book.
    const std::size_t before = book.WonCount();
    EventManager::OnManageMedallions.Call({{"action", "unlock"}});
    claimed.wonMedallion = book.WonCount() > before;
    claimed.setGift = book.PayGift();
  }
  Settings().Save();
  return claimed;
}

Rewards ClaimDailyQuest() {
  if (!DailyQuestManager::IsDailyQuestReadyToComplete()) return {};
  DailyQuest& quest = Player().CurrentDailyQuest;
  quest.IsCompleted = true;
  const Rewards rewards = RewardsOf(quest.Reward);
  Award(rewards);
  return rewards;
}
