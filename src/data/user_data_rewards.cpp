#include <algorithm>

#include "app/events/event_manager.h"
#include "data/game_data.h"
#include "data/user_data.h"
#include "data/waits.h"
#include "engine/basics/lists.h"
#include "engine/basics/random.h"
#include "engine/machine/platform.h"

namespace {

// ---- The table of daily rewards: six random days, then one with every kind of reward

constexpr int kDays = 7;
constexpr std::size_t kDaysOfOldTable = 30;  // of earlier releases
constexpr int kFirstDayWithRefill = 4;

using enum DailyRewardType;

bool IsRefill(DailyRewardType type) {
  return type == DRT_Refill_PowerUp || type == DRT_Refill_Timer;
}

DailyRewardType Draw(DailyRewardType first, DailyRewardType last) {
  return static_cast<DailyRewardType>(
      GameRandom().Range(static_cast<int>(first), static_cast<int>(last) + 1));
}

// Gems alone, gems or a refill with a resource, or two resources.
DailyReward DrawDay() {
  DailyReward day;
  day.RewardType1 = day.RewardType2 = day.RewardType3 = DailyRewardType::None;
  if (GameRandom().Share() < 0.25f) {
    day.RewardType3 = DRT_Gem;
    return day;
  }
  DailyRewardType a = Draw(DRT_Gem, DRT_Refill_Timer), b = a;
  while (b == a) b = Draw(DRT_Gem, DRT_Refill_Timer);
  if (IsRefill(b)) std::swap(a, b);
  if (b == DRT_Gem) std::swap(a, b);
  if (a != DRT_Gem && IsRefill(b)) std::swap(a, b);
  day.RewardType1 = a;
  day.RewardType2 = b;
  return day;
}

bool IsAllowed(const DailyReward& day, int number, const DailyReward* yesterday) {
  const bool isSame = yesterday && day.RewardType1 == yesterday->RewardType1 &&
                      day.RewardType2 == yesterday->RewardType2;
  const bool hasRefill = IsRefill(day.RewardType1) || IsRefill(day.RewardType2);
  return !isSame && !IsRefill(day.RewardType2) && (!hasRefill || number >= kFirstDayWithRefill);
}

// Resources grow from day to day.
void SetAmounts(DailyReward& day) {
  const float grown = std::clamp(static_cast<float>(day.DayNum - 1) / 6, 0.0f, 1.0f);
  const auto upTo = [grown](float most) { return static_cast<int>(50 + (most - 50) * grown); };
  Random& random = GameRandom();
  if (day.DayNum == kDays) {
    day.Amount1 = random.Range(4, 8);
    day.Amount2 = random.Range(75, 125);
    day.Amount3 = 1;
  } else if (day.RewardType3 == DRT_Gem) {
    day.Amount3 = random.Range(1, 3);
  } else if (IsRefill(day.RewardType1)) {
    day.Amount1 = 1;
    day.Amount2 = upTo(200);
  } else if (day.RewardType1 == DRT_Gem) {
    day.Amount1 = random.Range(1, 3);
    day.Amount2 = upTo(400);
  } else {
    const int sum = upTo(400);
    day.Amount1 = sum / 5;
    day.Amount2 = sum - day.Amount1;
  }
}

}  // namespace

// ---- What was seen

bool UserData::IsTutorialShowed(std::string_view id) const {
  return Contains(TutorialsShowed, id) || Contains(TutorialsUnread, id);
}

void UserData::SetTutorialShowed(const std::string& id) {
  if (!Contains(Catalogue().TutorialsNeverRecorded, id)) AddOnce(TutorialsShowed, id);
}

void UserData::SetTutorialUnread(const std::string& id) {
  if (!Contains(Catalogue().TutorialsNeverRecorded, id)) AddOnce(TutorialsUnread, id);
}

void UserData::RemoveTutorialFromShowed(std::string_view id) {
  std::erase(TutorialsShowed, id);
  std::erase(TutorialsUnread, id);
}

bool UserData::IsDialogShowed(std::string_view dialogName) const {
  return Contains(ShowedDialogs, dialogName);
}

void UserData::SetDialogShowed(const std::string& dialogName) {
  AddOnce(ShowedDialogs, dialogName);
}

bool UserData::IsTimedSaleShown(std::string_view itemName) const {
  return Contains(TimedSalesShown, itemName);
}

void UserData::SetTimedSaleShowed(const std::string& itemName) {
  AddOnce(TimedSalesShown, itemName);
}

// ---- Daily rewards

bool UserData::NeedShowDailyRewards() const {
  return !DailyRewardWindowShowed &&
         std::ranges::count(DailyRewardsTable, DailyReward::Claimable, &DailyReward::Collected) > 0;
}

bool UserData::IsAllDailyRewardsCollected() const {
  return std::ranges::all_of(DailyRewardsTable, [this](const DailyReward& day) {
    return day.Collected == DailyReward::Claimed ||
           (day.Collected == DailyReward::Locked && day.DayNum > gameDayCount);
  });
}

void UserData::GenerateNewDailyRewardsTable() {
  lastLoginDateTicks = LocalTicks();
  DailyRewardWindowShowed = false;
  gameDayCount = realDayCount = 1;
  DailyRewardsTable.clear();
  for (int number = 1; number < kDays; ++number) {
    const DailyReward* yesterday = number > 1 ? &DailyRewardsTable.back() : nullptr;
    DailyReward day = DrawDay();
    while (!IsAllowed(day, number, yesterday)) day = DrawDay();
    DailyRewardsTable.push_back(day);
  }
  DailyReward last;
  last.RewardType1 = DRT_Gem;
  last.RewardType2 = Draw(DRT_Gold, DRT_Stone);
  last.RewardType3 = Draw(DRT_Refill_PowerUp, DRT_Refill_Timer);
  DailyRewardsTable.push_back(last);

  int number = 0;
  for (DailyReward& day : DailyRewardsTable) {
    day.DayNum = ++number;
    day.Collected = number == 1 ? DailyReward::Claimable : DailyReward::Locked;
    SetAmounts(day);
  }
}

void UserData::RefreshDailyRewardsTable() {
  if (DailyRewardsTable.empty()) GenerateNewDailyRewardsTable();
  if (DailyRewardsTable.size() == kDaysOfOldTable) {
    const std::vector<DailyReward> old = DailyRewardsTable;
    GenerateNewDailyRewardsTable();
    std::copy_n(old.begin(), kDays - 1, DailyRewardsTable.begin());
    if (old[kDays - 2].Collected == DailyReward::Claimed) {
      DailyRewardsTable.back().Collected = DailyReward::Claimable;
    }
    return;
  }
  if (TicksSince(lastLoginDateTicks) <= kTicksPerDay) return;

  if (DailyRewardsTable.back().Collected == DailyReward::Claimed) {
    GenerateNewDailyRewardsTable();
    EventManager::OnManageMedallions.Call({{"action", "check"}});
  }
  for (DailyReward& day : DailyRewardsTable) {
    if (day.Collected == DailyReward::Claimable) break;
    if (day.Collected != DailyReward::Locked) continue;
    day.Collected = DailyReward::Claimable;
    DailyRewardWindowShowed = false;
    break;
  }
}
