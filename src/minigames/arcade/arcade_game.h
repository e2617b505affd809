#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "data/game_enums.h"

class Random;
struct UserData;

// A game of the village that pays for a run, and then rests for some hours.
struct ArcadeGame {
  EMinigameType type;
  std::string_view buttonTip;
  std::string_view dialogue;    // at the first press of its button
  std::string_view openedHold;  // keeps tips away from that press to the first run
  std::string_view introWindow;
  std::int64_t UserData::*resetTicks;
  bool UserData::*extraGame;
  const int* resetHours;

  std::int64_t TicksToWait() const;  // 0 or less: it can be played
  void StartCooldown() const;
  void GrantExtraGame() const;
};

const ArcadeGame& ArcadeGameOf(EMinigameType type);  // `Vezuveder` or `RovivArazi`

DailyRewardType DrawResource(Random& random);  // gold, wood or stone

// "5:59:59", and nothing in the last second.
std::string WaitText(std::int64_t ticks);
