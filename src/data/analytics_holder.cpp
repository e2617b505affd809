#include "data/analytics_holder.h"

#include <algorithm>

#include "engine/basics/log.h"
#include "engine/files/named_fields.h"
#include "engine/files/resources.h"

namespace {

struct AnalyticsLevelData {
  int lvl = 0, finishLevelCode = 0, nextLevelCode = 0, lastRuneCode = 0;

  void Fields(FieldVisitor& field) { FIELDS(lvl, finishLevelCode, nextLevelCode, lastRuneCode); }
};

struct AnalyticsDataSO {
  std::vector<AnalyticsLevelData> rows;

  void Fields(FieldVisitor& field) { field("AnalyticsLevelData", rows); }
};

std::string CodeOf(int level, int AnalyticsLevelData::*code) {
  if (const auto data = Resources().Data<AnalyticsDataSO>("Data/AnalyticsData")) {
    const auto row = std::ranges::find(data->rows, level, &AnalyticsLevelData::lvl);
    if (row != data->rows.end()) return fmt::format("{:03}", (*row).*code);
  }
  LogWarning("AnalyticsLevelData not found {}", level);
  return "100";
}

}  // namespace

std::string AnalyticsHolder::GetformattedLvlName(int level) {
  return fmt::format("zz_{:03}", level);
}

std::string AnalyticsHolder::GetFinishLevelCode(int level) {
  return CodeOf(level, &AnalyticsLevelData::finishLevelCode);
}

std::string AnalyticsHolder::GetNextLevelCode(int level) {
  return CodeOf(level, &AnalyticsLevelData::nextLevelCode);
}

std::string AnalyticsHolder::GetLastRuneCode(int level) {
  return CodeOf(level, &AnalyticsLevelData::lastRuneCode);
}
