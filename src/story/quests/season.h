#pragma once

#include <cstdint>
#include <string_view>

#include "data/game_enums.h"

class GameManager;
struct UserData;

// A time of the year with its own quest, and where the game keeps its state.
struct Season {
  QuestType questType;
  std::string_view questId, window;
  std::string_view texts;  // prefix of its keys
  bool GameManager::*available;
  const std::int64_t* endDate;
  bool UserData::*wasIntroduced;
  bool UserData::*giftWaits;

  static const Season* Of(QuestType questType);  // null for quests without a season
  static bool IsAnyOn();
  static bool IsAnyToBeIntroduced();

  bool IsOn() const;
  void SwitchOff() const;
  std::int64_t TicksLeft() const;
};
