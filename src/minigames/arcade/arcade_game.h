#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "data/game_enums.h"

class Random;
struct UserData;

// A village game that pays rewards, followed by a cooldown of some hours.
struct ArcadeGame {
  EMinigameType type;
  std::string_view buttonTip;
  std::string_view dialogue;    // at the first press of its button
  std::string_view openedHold;  // holds tips back from that press until the first run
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

// Such as "5:59:59"; empty in the last second.
std::string WaitText(std::int64_t ticks);
