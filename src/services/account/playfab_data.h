#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/player_settings.h"

// An account keeps one profile, without its level in progress, as two save strings.

// The lists that keep growing throughout the game.
struct PlayfabDataSecondHalf {
  std::string userName;
  std::vector<DailyReward> dailyRewardTable;
  std::vector<std::string> ShowedDialogs, CompletedQuests, TutorialsShowed, AnalyticEvents;

  PlayfabDataSecondHalf() = default;
  explicit PlayfabDataSecondHalf(const UserData& player);
  void Fields(FieldVisitor& field);
};

struct PlayfabData : CloudProfile {
  std::int64_t SaveTimeStamp = 0;
  std::string DevideID;  // of the device that wrote it

  PlayfabData() = default;
  PlayfabData(const UserData& player, std::int64_t savedAt, std::string device);
  void Fields(FieldVisitor& field);

  // Joins both halves. Returns nullopt if either is damaged.
  static std::optional<PlayfabData> Decode(std::string_view main, std::string_view second);
  void MakeDataHolistic(PlayfabDataSecondHalf second);
  // Takes over the level in progress of `player`, if the copy is theirs and at the same level.
  void KeepLevelInProgressOf(const UserData& player);
};
