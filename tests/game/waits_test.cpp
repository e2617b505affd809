#include "data/daily_quest_manager.h"
#include "data/lives.h"
#include "hud/overview/eye_ball_map_window_ui_controller.h"
#include "minigames/arcade/arcade_game.h"
#include "minigames/arcade/slots/slot_rules.h"
#include "shop/daily/login_track.h"
#include "shop/sales/sales.h"
#include "tests/game/whole_game.h"
#include "village/mill/resources_conversion_mechanics.h"

namespace {

struct Wait {
  const char* name;
  double hours;
  std::function<void()> begin;
  std::function<bool()> isOver;
};

const Wait kWaits[] = {
    {"life", 0.5, TakeLife, [] { return GrantDueLives(Player()) > 0; }},
    {"free spin", 6, [] { BeginSpin(GameRandom()); },
     [] { return NextSpinPayment(Player()) == SpinPayment::Free; }},
    {"vezuveder", 6, [] { ArcadeGameOf(EMinigameType::Vezuveder).StartCooldown(); },
     [] { return ArcadeGameOf(EMinigameType::Vezuveder).TicksToWait() <= 0; }},
    {"munch match", 3, [] { ArcadeGameOf(EMinigameType::RovivArazi).StartCooldown(); },
     [] { return ArcadeGameOf(EMinigameType::RovivArazi).TicksToWait() <= 0; }},
    {"flash sale", 1, StartFlashSale, [] { return FlashSaleTicksLeft() <= 0; }},
    {"reveal by advert", 12, [] { Player().lastMapDateTicks = LocalTicks(); },
     [] { return IsAdvertRevealDue(Player()); }},
    {"daily quest", 24,
     [] {
       Player().CurrentLevelNumber = 9;
       Player().CurrentDailyQuest.ValidToTicks = 0;
       DailyQuestManager::TryGenerateNewQuest();
     },
     [] {
       const DailyQuestType last = Player().CurrentDailyQuest.QuestType;
       DailyQuestManager::TryGenerateNewQuest();
       return Player().CurrentDailyQuest.QuestType != last;
     }},
    {"daily reward", 24,
     [] {
       Player().RefreshDailyRewardsTable();
       ClaimDay(0);
     },
     [] {
       Player().RefreshDailyRewardsTable();
       return HasOpenDay(Player());
     }},
    {"day of the mill", 24, [] { Player().lastLoginDateTicksForConversion = LocalTicks(); },
     ResourcesConversionMechanics::InitDailyConversionRatio},
};

using Waits = WholeGameTest;

TEST_F(Waits, LastNoLongerThanTheirLengthWhenTheCalendarWasPutBack) {
  constexpr double kSecond = 1.0 / 3600;
  for (const Wait& wait : kWaits) {
    for (const double hoursBack : {1, 24000}) {
      Settings().ResetSettings();
      MoveCalendar(hoursBack);
      wait.begin();
      MoveCalendar(-hoursBack);
      EXPECT_FALSE(wait.isOver()) << wait.name;
      MoveCalendar(wait.hours - kSecond);
      EXPECT_FALSE(wait.isOver()) << wait.name;
      MoveCalendar(2 * kSecond);
      EXPECT_TRUE(wait.isOver()) << wait.name;
    }
  }
}

}  // namespace
