#pragma once

#include <string>

// Parts of the level funnel's event names, such as "zz_005_090_lvl5_completed". The codes sort a
// level's steps; they are "100" for levels without a row in "Data/AnalyticsData".
struct AnalyticsHolder {
  static std::string GetformattedLvlName(int level);  // "zz_005"
  static std::string GetFinishLevelCode(int level);
  static std::string GetNextLevelCode(int level);
  static std::string GetLastRuneCode(int level);
};
