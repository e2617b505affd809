#include "data/map_records.h"

#include <algorithm>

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
  return found == BacksData.end() ? "" : found->BackId;
}
