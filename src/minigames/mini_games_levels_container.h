#pragma once

#include <memory>
#include <string>

#include "data/game_enums.h"
#include "engine/basics/log.h"
#include "engine/files/resources.h"

// The levels of the puzzles: the files "Data/Minigames/<kind>/level_<n>", counted from 0.
struct MiniGamesLevelsContainer {
  static std::string Path(EMinigameType kind, int level) {
    return fmt::format("Data/Minigames/{}/level_{}", NameOf(kind), level);
  }

  static int Count(EMinigameType kind) {
    int count = 0;
    while (Resources().Exists(Path(kind, count))) ++count;
    return count;
  }

  // The first level replaces a missing one. Returns null if the file can't be read or its
  // level has a `Problem()`, which is logged.
  template <class Level>
  static std::shared_ptr<const Level> Load(EMinigameType kind, int level) {
    const std::string path = Path(kind, Resources().Exists(Path(kind, level)) ? level : 0);
    std::shared_ptr<const Level> data = Resources().Data<Level>(path);
    if (!data || data->Problem().empty()) return data;
    LogError("{}: {}", path, data->Problem());
    return nullptr;
  }
};
