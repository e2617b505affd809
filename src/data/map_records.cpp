#include "data/map_records.h"

#include <algorithm>

#include "engine/basics/log.h"

void MapData::PrepareConnections() {
  for (const MapItemData& item : Items) Connections[item.Id].clear();
  for (const MapItemData& item : Items) {
    if (!item.PrevId.empty()) Connections[item.PrevId].push_back(item.Id);
  }
}

std::string MapData::BackgroundOf(int levelFile) const {
  const auto found = std::ranges::find_if(BacksData, [&](const MapLevelsBackData& range) {
    return range.PointA <= levelFile && levelFile <= range.PointB;
  });
  if (found != BacksData.end()) return found->BackId;
  LogWarning("Data/Map/levelsbacksdata has no background for level {}", levelFile);
  return "";
}
