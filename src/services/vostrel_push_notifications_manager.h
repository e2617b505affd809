#pragma once

#include <cstdint>

#include "app/singleton.h"
#include "engine/basics/random.h"
#include "services/net/plan_file.h"

struct UserData;

enum class NotificationID {
  DailyReward1 = 1,
  RandomFunFact1,
  TwoDaysNotification,
  RandomFanFact3,
  RandomFanFact4,
  RandomFanFact5,
  RandomFanFact6,
  SevenDaysNotification,
  FreeSpin,
  DailyReward2,
};

// One notice early in the afternoon of each of the eight days after the player leaves. Four of
// them are the player's next fun facts.
OrderedMap<NotificationID, Notice> PlanNotifications(UserData& player, std::int64_t now,
                                                     Random& random);

// Reminds the player of the game, but only while they are away from it.
class VostrelPushNotificationsManager : public Singleton<VostrelPushNotificationsManager> {
 public:
  void Initialize();
  void FocusChanged(bool focused) override;
  void Quitting() override { FocusChanged(false); }

 private:
  void SetAllNotifications();
  void CancelAllNotifications();

  Random _random;  // its own: switching away must not change the board's random numbers
  bool _isAway = false;
};
