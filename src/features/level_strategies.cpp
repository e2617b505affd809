#include "features/level_strategies.h"

#include "app/game_manager.h"
#include "board/match_manager.h"
#include "board/strategies/background_strategy.h"
#include "board/strategies/board_move_strategy.h"
#include "board/strategies/bonus_upgrades_strategy.h"
#include "board/strategies/effects_strategy.h"
#include "board/strategies/glow_cursor_strategy.h"
#include "board/strategies/save_load_strategy.h"
#include "board/strategies/signals_strategy.h"
#include "board/strategies/start_end_sequence_strategy.h"
#include "board/strategies/statistic_strategy.h"
#include "data/player_settings.h"
#include "features/board_items_strategy.h"
#include "features/bonus_goal_strategy.h"
#include "features/crate_strategy.h"
#include "features/item_in_rock_strategy.h"
#include "features/obstacles_strategy.h"
#include "features/powerups/power_up_strategy.h"
#include "features/resource_vein_strategy.h"
#include "features/resources_strategy.h"
#include "features/treasure_chest_strategy.h"
#include "features/way_point_strategy.h"

namespace {

// What quests and the season ask for. Seasonal items are hidden only in their season.
ItemCounts ItemsNeeded(const UserData& player) {
  if (Settings().User.get() != &player) return {};
  ItemCounts needed = Settings().GetItemsNeeded();
  const GameManager* game = GameManager::Instance();
  if (!game || !game->ChristmasQuestIsAvailable) needed.Remove(ItemType::special_item_candy_cane);
  if (!game || !game->HalloweenQuestIsAvailable) needed.Remove(ItemType::special_item_pumpkin);
  return needed;
}

}  // namespace

void AddLevelStrategies(MatchBoard& board, bool reloaded, Object* background) {
  const auto add = [&board]<class T>(std::unique_ptr<T> strategy) {
    board.AddBoardStrategy(std::move(strategy));
  };
  add(std::make_unique<SaveLoadStrategy>());
  add(std::make_unique<CrateStrategy>());
  add(std::make_unique<StatisticStrategy>());
  if (background) add(std::make_unique<BackgroundStrategy>(*background));
  add(std::make_unique<ObstaclesStrategy>());
  add(std::make_unique<SignalsStrategy>());
  add(std::make_unique<TreasureChestStrategy>());
  add(std::make_unique<ResourcesStrategy>());
  add(std::make_unique<ResourceVeinStrategy>());
  add(std::make_unique<PowerUpStrategy>());
  add(std::make_unique<StartEndSequenceStrategy>(reloaded));
  add(std::make_unique<EffectsStrategy>());
  add(std::make_unique<BoardMoveStrategy>());
  add(std::make_unique<ItemInRockStrategy>(reloaded));
  add(std::make_unique<WayPointStrategy>(reloaded));
  add(std::make_unique<BoardItemsStrategy>(reloaded, ItemsNeeded(board.Player())));
  add(std::make_unique<BonusUpgradesStrategy>());
  add(std::make_unique<BonusGoalStrategy>());
  if (board.Player().DowsingRod) add(std::make_unique<GlowCursorStrategy>());
}

void ConnectFeatures() {
  MatchManager::AddStrategies = AddLevelStrategies;
}
