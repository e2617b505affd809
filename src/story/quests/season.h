#pragma once

#include <cstdint>
#include <string_view>

#include "data/game_enums.h"

class GameManager;
struct UserData;

// A time of the year with a quest of its own, and where the game keeps what it knows of it.
struct Season {
  QuestType questType;
  std::string_view questId, window;
  std::string_view texts;  // what its keys begin with
  bool GameManager::*available;
  const std::int64_t* endDate;
  bool UserData::*wasIntroduced;
  bool UserData::*giftWaits;

  static const Season* Of(QuestType questType);  // null for quests of the whole year
  static bool IsAnyOn();
  static bool IsAnyToBeIntroduced();

  bool IsOn() const;
  void SwitchOff() const;
  std::int64_t TicksLeft() const;
};
