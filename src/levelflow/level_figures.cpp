#include "levelflow/level_figures.h"

#include <algorithm>
#include <utility>

#include "app/audio/music_manager.h"
#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "ui/pieces/counting_label.h"

std::string LevelCaption(int level) {
  return fmt::format("{} {}", Localer::GetText("level"), level);
}

std::string DoneOf(int done, int total) {
  return fmt::format("{}/{}", done, total);
}

std::string PointsText(int points) {
  return fmt::format("{} {}", points, Localer::GetText("pts"));
}

Takings LevelTakings(std::optional<Bonus> without) {
  const auto taken = [without](ResourceType kind) {
    const float amount = Player().SavedActiveLevelData.BoardData.CollectedResources.Get(kind);
    return std::max(
        0, static_cast<int>(amount) - (without && without->kind == kind ? without->amount : 0));
  };
  return {taken(ResourceType::Gold), taken(ResourceType::Wood), taken(ResourceType::Stone)};
}

void CountUp(CountingLabel& label, int amount) {
  label.OnStep = [last = 0](int shown) mutable {
    if (std::exchange(last, shown) != shown)
      MusicManager::PlaySingleSound("level_summary_counting");
  };
  label.Speed = label.Longest = 1;
  label.Set(0);
  label.CountTo(amount);
}
