#include "services/vostrel_push_notifications_manager.h"

#include <algorithm>

#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "engine/machine/platform.h"
#include "services/net/online_services.h"

using enum NotificationID;

namespace {

constexpr const char* kProductName = "Thornvex";
const NotificationChannel kDailyRewards{"daily_login_rewards", "Daily login rewards"};
const NotificationChannel kFunFacts{"fun_facts", "Fun Facts"};
const NotificationChannel kReminders{"reminders", "Reminders"};

// Returns the first fact and moves it to the end. The two facts before it may swap places.
int GetRandomNotification(std::vector<int>& facts, Random& random) {
  if (facts.empty()) return 0;
  std::rotate(facts.begin(), facts.begin() + 1, facts.end());
  if (facts.size() >= 3 && random.Range(0, 2) == 1) std::swap(facts.end()[-2], facts.end()[-3]);
  return facts.back();
}

Notice Reminder(const NotificationChannel& channel, std::string_view text) {
  return {channel.id, kProductName, Localer::GetText(text)};
}

Notice NoticeFor(NotificationID id, UserData& player, Random& random) {
  if (id == DailyReward1 || id == DailyReward2) return Reminder(kDailyRewards, "push_24");
  if (id == TwoDaysNotification) return Reminder(kReminders, "push_48");
  if (id == FreeSpin) return Reminder(kReminders, "push_free_spin");
  if (id == SevenDaysNotification) return Reminder(kReminders, "push_168");
  const int fact = GetRandomNotification(player.RandomizedPushNotifications, random);
  return {kFunFacts.id, Localer::GetText("push_fun_title"),
          Localer::GetText("push_fun_" + std::to_string(fact))};
}

}  // namespace

OrderedMap<NotificationID, Notice> PlanNotifications(UserData& player, std::int64_t now,
                                                     Random& random) {
  std::vector<NotificationID> reminders{
      DailyReward1, now < player.NextFreeSpinTimeTicks ? FreeSpin : DailyReward2,
      TwoDaysNotification};
  random.Shuffle(reminders);

  OrderedMap<NotificationID, Notice> plan;
  std::int64_t day = now / kTicksPerDay;
  for (const NotificationID id :
       {RandomFunFact1, reminders[0], RandomFanFact3, reminders[1], RandomFanFact4, reminders[2],
        SevenDaysNotification, RandomFanFact5}) {
    Notice& notice = plan[id] = NoticeFor(id, player, random);
    const int minute = 12 * 60 + random.Range(0, 120);
    notice.fireTime = ++day * kTicksPerDay + minute * 60 * kTicksPerSecond;
  }
  return plan;
}

void VostrelPushNotificationsManager::Initialize() {
  _random.Seed(static_cast<std::uint64_t>(LocalTicks()));
  for (const auto& channel : {kDailyRewards, kFunFacts, kReminders}) {
    Online().notifications->AddChannel(channel);
  }
  CancelAllNotifications();
}

void VostrelPushNotificationsManager::FocusChanged(bool focused) {
  if (focused) CancelAllNotifications();
  if (!focused && !_isAway) SetAllNotifications();
  _isAway = !focused;
}

void VostrelPushNotificationsManager::SetAllNotifications() {
  if (!Settings().User) return;
  for (const auto& [id, notice] : PlanNotifications(Player(), LocalTicks(), _random)) {
    Online().notifications->Put(static_cast<int>(id), notice);
  }
  Online().notifications->Keep();
}

void VostrelPushNotificationsManager::CancelAllNotifications() {
  INotifications& notifications = *Online().notifications;
  for (int id = static_cast<int>(DailyReward1); id <= static_cast<int>(DailyReward2); ++id) {
    if (notifications.StatusOf(id) >= INotifications::Status::Scheduled) notifications.Cancel(id);
  }
  notifications.Keep();
}
