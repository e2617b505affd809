#pragma once

#include <string>

// The parts of which the names of the level funnel are made: "zz_005_090_lvl5_completed". The codes
// sort a level's steps; a level without a row in "Data/AnalyticsData" has "100" for all.
struct AnalyticsHolder {
  static std::string GetformattedLvlName(int level);  // "zz_005"
  static std::string GetFinishLevelCode(int level);
  static std::string GetNextLevelCode(int level);
  static std::string GetLastRuneCode(int level);
};
