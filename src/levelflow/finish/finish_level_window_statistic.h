#pragma once

#include "board/match_board_data.h"
#include "engine/scene/object.h"
#include "engine/ui/label.h"
#include "levelflow/level_figures.h"

// The level's chests and tiles, for a panel that shows them without counting up.
class FinishLevelWindowStatistic : public Component {
 public:
  void InitData() {
    const BadgeStatistic& goals = LevelData().BadgeStatistic;
    Find<Label>("TreasureChestsCounterText")
        ->SetText(DoneOf(goals.TrasureChestsOpened, goals.TrasureChestsTotal));
    Find<Label>("TilesClearedCounter")
        ->SetText(DoneOf(goals.GroundTilesCollected, goals.GroundTilesTotal));
  }
};
