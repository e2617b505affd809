#include "data/level_resources.h"

#include <algorithm>

#include "data/user_data.h"

namespace {

constexpr ResourceType kKinds[] = {ResourceType::Gold, ResourceType::Stone, ResourceType::Wood};

// How much of the collected resources is already in the player's stock. Saves without this entry
// come from older releases, which always added everything.
float& CreditedOf(MatchBoardSaveData& level, ResourceType kind) {
  float* credited = level.StartResources.Find(kind);
  if (credited) return *credited;
  return level.StartResources[kind] = level.CollectedResources.Get(kind);
}

}  // namespace

void BeginLevelResources(UserData& player) {
  MatchBoardSaveData& level = player.SavedActiveLevelData.BoardData;
  for (const ResourceType kind : kKinds) {
    level.CollectedResources[kind] = level.StartResources[kind] = level.GainedResources[kind] = 0;
  }
}

void GainInLevel(UserData& player, ResourceType kind, int amount) {
  MatchBoardSaveData& level = player.SavedActiveLevelData.BoardData;
  level.CollectedResources[kind] += static_cast<float>(amount);
  level.GainedResources[kind] += static_cast<float>(amount);
}

void CreditLevelResources(UserData& player) {
  MatchBoardSaveData& level = player.SavedActiveLevelData.BoardData;
  for (const ResourceType kind : kKinds) {
    float& credited = CreditedOf(level, kind);
    const float collected = level.CollectedResources.Get(kind);
    player.Resources[kind] += collected - credited;
    credited = collected;
  }
}

void TakeBackLevelResources(UserData& player) {
  MatchBoardSaveData& level = player.SavedActiveLevelData.BoardData;
  for (const ResourceType kind : kKinds) {
    float& credited = CreditedOf(level, kind);
    float& stock = player.Resources[kind];
    // Older releases didn't save this.
    if (!level.GainedResources.Contains(kind)) {
      level.GainedResources[kind] = std::max(level.CollectedResources.Get(kind), 0.0f);
    }
    const float taken = std::min(credited, std::max(stock, 0.0f));
    stock -= taken;
    level.CollectedResources[kind] -= credited - taken;
    credited = 0;
  }
}
