#include "data/daily_quest_manager.h"
#include "data/lives.h"
#include "hud/overview/eye_ball_map_window_ui_controller.h"
#include "minigames/arcade/arcade_game.h"
#include "minigames/arcade/slots/slot_rules.h"
#include "shop/daily/login_track.h"
#include "shop/sales/sales.h"
#include "tests/data/player_fixture.h"
#include "village/mill/resources_conversion_mechanics.h"

namespace {

struct Wait {
  const char* name;
  std::int64_t length;
  std::function<void()> begin;
  std::function<bool()> isOver;
};

const Wait kWaits[] = {
    {"life", kHour / 2, TakeLife, [] { return GrantDueLives(Player()) > 0; }},
    {"free spin", 6 * kHour, [] { GrantPrize(BeginSpin(GameRandom())); },
     [] { return NextSpinPayment(Player()) == SpinPayment::Free; }},
    {"vezuveder", 6 * kHour, [] { ArcadeGameOf(EMinigameType::Vezuveder).StartCooldown(); },
     [] { return ArcadeGameOf(EMinigameType::Vezuveder).TicksToWait() <= 0; }},
    {"munch match", 3 * kHour, [] { ArcadeGameOf(EMinigameType::RovivArazi).StartCooldown(); },
     [] { return ArcadeGameOf(EMinigameType::RovivArazi).TicksToWait() <= 0; }},
    {"flash sale", kHour, StartFlashSale, [] { return FlashSaleTicksLeft() <= 0; }},
    {"reveal by advert", 12 * kHour, [] { Player().lastMapDateTicks = LocalTicks(); },
     [] { return IsAdvertRevealDue(Player()); }},
    {"daily quest", 24 * kHour,
     [] {
       Player().CurrentLevelNumber = 9;
       Player().CurrentDailyQuest = {};
       DailyQuestManager::TryGenerateNewQuest();
     },
     [] {
       const DailyQuestType last = Player().CurrentDailyQuest.QuestType;
       DailyQuestManager::TryGenerateNewQuest();
       return Player().CurrentDailyQuest.QuestType != last;
     }},
    {"daily reward", 24 * kHour,
     [] {
       Player().RefreshDailyRewardsTable();
       ClaimDay(0);
     },
     [] {
       Player().RefreshDailyRewardsTable();
       return HasOpenDay(Player());
     }},
    {"day of the mill", 24 * kHour, [] { Player().lastLoginDateTicksForConversion = LocalTicks(); },
     ResourcesConversionMechanics::InitDailyConversionRatio},
};

using Waits = PlayerTest;

TEST_F(Waits, LastNoLongerThanTheirLengthWhenTheCalendarWasPutBack) {
  for (const Wait& wait : kWaits) {
    for (const std::int64_t back : {kHour, 1000 * kTicksPerDay}) {
      Settings().ResetSettings();
      now += back;
      wait.begin();
      now -= back;
      EXPECT_FALSE(wait.isOver()) << wait.name;
      now += wait.length - kTicksPerSecond;
      EXPECT_FALSE(wait.isOver()) << wait.name;
      now += 2 * kTicksPerSecond;
      EXPECT_TRUE(wait.isOver()) << wait.name;
    }
  }
}

}  // namespace
