/*
 * Holds the game's timed waits as one table, so that a test can run them all through the same
 * steps. Each row pairs a length with two callbacks: one puts the shared game state at the start
 * of the wait, the other asks the game's own rules whether it has ended. Both use the calendar as
 * it stands when they are called, so the first has to run before the second.
 */
#pragma once

#include <functional>

#include "app/consts.h"
#include "data/daily_quest_manager.h"
#include "data/lives.h"
#include "data/player_settings.h"
#include "engine/basics/random.h"
#include "engine/machine/platform.h"
#include "hud/overview/eye_ball_map_window_ui_controller.h"
#include "minigames/arcade/arcade_game.h"
#include "minigames/arcade/slots/slot_rules.h"
#include "shop/daily/login_track.h"
#include "shop/sales/sales.h"
#include "village/mill/resources_conversion_mechanics.h"

// Everything that a player waits for by the calendar, the shortest first.
struct PlayerWait {
  const char* name;
  double hours;
  std::function<void()> begin;
  // Not a pure query: the life row grants due lives and the daily reward row refreshes its table,
  // so asking can change the player.
  std::function<bool()> isOver;
};

constexpr int kLevelWithQuests = 9;

inline const PlayerWait kPlayerWaits[] = {
    {"life", 0.5, TakeLife,
     [] { return Player().Lives == Consts::MAX_LIVES_COUNT || GrantDueLives(Player()) > 0; }},
    {"flash sale", 1, StartFlashSale, [] { return FlashSaleTicksLeft() <= 0; }},
    {"munch match", 3, [] { ArcadeGameOf(EMinigameType::RovivArazi).StartCooldown(); },
     [] { return ArcadeGameOf(EMinigameType::RovivArazi).TicksToWait() <= 0; }},
    {"free spin", 6, [] { BeginSpin(GameRandom()); },
     [] { return NextSpinPayment(Player()) == SpinPayment::Free; }},
    {"vezuveder", 6, [] { ArcadeGameOf(EMinigameType::Vezuveder).StartCooldown(); },
     [] { return ArcadeGameOf(EMinigameType::Vezuveder).TicksToWait() <= 0; }},
    {"reveal by advert", 12, [] { Player().lastMapDateTicks = LocalTicks(); },
     [] { return IsAdvertRevealDue(Player()); }},
    {"daily quest", 24,
     [] {
       Player().CurrentLevelNumber = kLevelWithQuests;
       Player().CurrentDailyQuest.ValidToTicks = 0;
       DailyQuestManager::TryGenerateNewQuest();
     },
     [] {
       if (Player().CurrentLevelNumber < kLevelWithQuests) return true;
       // Copied before the next call, which may replace the quest; read afterwards, both sides of
       // the comparison would be the same.
       const DailyQuestType last = Player().CurrentDailyQuest.QuestType;
       const bool waitsForItsClaim = DailyQuestManager::IsDailyQuestReadyToComplete();
       return waitsForItsClaim || Player().CurrentDailyQuest.QuestType != last;
     }},
    {"daily reward", 24,
     [] {
       Player().RefreshDailyRewardsTable();
       ClaimDay(0);
     },
     [] {
       // Refreshed first, so that the open day is judged by the present calendar.
       Player().RefreshDailyRewardsTable();
       return HasOpenDay(Player());
     }},
    {"day of the mill", 24, [] { Player().lastLoginDateTicksForConversion = LocalTicks(); },
     ResourcesConversionMechanics::InitDailyConversionRatio},
};
