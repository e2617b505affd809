#include "board/strategies/save_load_strategy.h"

#include <cstdlib>

#include "app/events/event_manager.h"
#include "board/match_board.h"
#include "data/level_resources.h"
#include "data/user_data.h"

namespace {

void SaveFeatures(const MatchBoardData& data, MatchBoardSaveData& saved) {
  saved.OpenedTreasureChests.clear();
  for (const TreasureChest& chest : data.TreasureChestsData) {
    if (chest.IsOpened) saved.OpenedTreasureChests.push_back(chest.Id);
  }
  saved.OpenedResourceVeins.clear();
  for (const ResourceVein& vein : data.ResourceVeinsData) {
    saved.OpenedResourceVeins.push_back({vein.Id, vein.Capacity});
  }
  saved.OpenedObstacles.clear();
  for (const auto& [id, obstacle] : data.ObstaclesData) {
    if (obstacle.Unlocked) saved.OpenedObstacles.push_back(id);
  }
}

}  // namespace

void SaveLoadStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int, float, BoardPos) {
  if (type == BoardValueType::BVT_SaveLevel) Save(board);
  if (type == BoardValueType::BVT_RestoreLevel) Restore(board);
}

void SaveLoadStrategy::Save(MatchBoard& board) {
  UserData& player = board.Player();
  SavedLevelData& saved = player.SavedActiveLevelData;
  for (const Cell& cell : board.Cells()) SaveCell(cell, saved.Cells[cell.GetUniqueId()]);

  const MatchBoardData& data = board.MatchBoardData();
  static_cast<KeptLevelData&>(saved.BoardData) = data;
  SaveFeatures(data, saved.BoardData);
  saved.BoardData.ActiveAreaIndex = data.ActiveArea;
  saved.BoardData.WayPointData = data.WayPointDatas;
  saved.BoardData.BoardPosition = board.CenterPos();
  saved.InGameInventoryItems = {};
  for (const ItemType item : player.ObstacleItems) ++saved.InGameInventoryItems[item];
  EventManager::OnObstacleItemSaveLoadEvent.Call({{"Save", true}});
}

void SaveLoadStrategy::Restore(MatchBoard& board) {
  UserData& player = board.Player();
  const SavedLevelData& saved = player.SavedActiveLevelData;
  for (Cell& cell : board.Cells()) {
    const CellSaveData* record = saved.Cells.Find(cell.GetUniqueId());
    if (!record) continue;  // the map has grown since: the cell stays as built
    LoadCell(cell, *record);
    board.View().CellRestored(cell);
  }
  MatchBoardData& data = board.MatchBoardData();
  static_cast<KeptLevelData&>(data) = saved.BoardData;
  data.RestoreLevelFromSavedState = true;
  data.WayPointDatas = saved.BoardData.WayPointData;
  TakeBackLevelResources(player);
  player.ObstacleItems.clear();
  for (const auto& [item, count] : saved.InGameInventoryItems) {
    constexpr int kMost = 100;  // a damaged save could hold any number
    for (int i = 0; i < std::min(count, kMost); ++i) player.ObstacleItems.push_back(item);
  }

  const auto [x, y] = saved.BoardData.BoardPosition;
  board.MoveCameraToPos({std::abs(x), std::abs(y)}, 0);
  data.ActiveArea = saved.BoardData.ActiveAreaIndex;
  EventManager::OnObstacleItemSaveLoadEvent.Call({{"Load", true}});

  if (!player.TimedMode) {
    _worker.AddParalelAction(std::make_shared<ExecuteAction>(
        [] {
          EventManager::OnChangeMovesEvent.Call({{"force", ""}});
        },
        0.1f));
  }
  _worker.AddParalelAction(std::make_shared<ExecuteAction>(
      [&board] { board.SetMustRefresh(RefreshType::RT_Normal); }, 0.11f));
}
