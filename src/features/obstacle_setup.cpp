#include "features/obstacle_setup.h"

#include <algorithm>
#include <optional>
#include <string_view>

#include "board/match_board.h"
#include "data/game_data.h"
#include "data/user_data.h"
#include "engine/basics/log.h"
#include "features/map_tiles.h"

namespace {

constexpr int kFirstPortalId = 1000;

bool IsObstacleLayer(const Layer& layer) {
  return layer.NameWithoutIndex == "Obstacle" || layer.NameWithoutIndex == "Portal";
}

bool ContainsResource(std::string_view action) {
  return action == "resource" || action == "resources";
}

void ReadObstacle(const Layer& layer, MatchBoardData& data) {
  ObstacleUnlockingData obstacle;
  ForEachMapTile(layer, "obstacletype", [&](const Layer&, BoardPos at, const std::string& type) {
    obstacle.Type = type;
    obstacle.CellPosWithType = at;
  });
  if (obstacle.Type.empty()) return;
  obstacle.Id = obstacle.Type == "portal"
                    ? layer.Properties.GetPropertyAsInt("gemsareaindex") + kFirstPortalId
                    : layer.Index;
  obstacle.Required = layer.Properties.GetPropertyAsString("unlockaction");
  if (const ObstacleKindData* kind = Catalogue().XMLObstaclesData.Find(obstacle.Type)) {
    obstacle.Item = kind->ItemName;
    obstacle.UnlockSound = kind->UnlockSound;
  }
  if (obstacle.Type == "river" && obstacle.Required.starts_with("item+")) obstacle.Item = "OB_rope";
  data.ObstaclesData[obstacle.Id] = obstacle;
}

bool IsBlocking(const Cell& cell) {
  return !cell.TileAttributes.Has(CellAttribute::CA_OB_Accessible);
}

void CollectCells(MatchBoard& board) {
  CellGrid& cells = board.Cells();
  for (int x = 0; x < cells.Width(); ++x) {
    for (int y = 0; y < cells.Height(); ++y) {
      Cell& cell = *cells.Get(x, y);
      if (!cell.ContainsObstacleArt) continue;
      ObstacleUnlockingData* obstacle = board.MatchBoardData().ObstaclesData.Find(cell.Obstacleid);
      if (!obstacle) {
        LogError("Level {}: the obstacle {} at {} has no tile with a type", board.LevelNumber(),
                 cell.Obstacleid, cell.BoardPos.ToString());
        cell.ContainsObstacleArt = false;
        continue;
      }
      obstacle->Cells.push_back(&cell);
      if (IsBlocking(cell) && cell.AreaIndex >= 0) obstacle->ConnectedAreas.insert(cell.AreaIndex);
    }
  }
}

// An obstacle must border on an area.
bool CheckPlace(MatchBoard& board, ObstacleUnlockingData& obstacle) {
  const auto& areas = board.MatchBoardData().AreaData;
  const bool isReached =
      !obstacle.ConnectedAreas.empty() && areas.Contains(*obstacle.ConnectedAreas.begin());
  if (!isReached) {
    LogError("Level {}: the obstacle {} at {} doesn't border on any area", board.LevelNumber(),
             obstacle.Id, obstacle.CellPosWithType.ToString());
    return false;
  }
  obstacle.UnlockedFromArea = *obstacle.ConnectedAreas.begin();
  return true;
}

bool IsMirrored(const Map& map, BoardPos at) {
  return std::ranges::any_of(map.Layers, [at](const Layer& layer) {
    return IsObstacleLayer(layer) && layer.At(at.x, at.y).flippedHorizontally;
  });
}

void FindCenter(const Map& map, ObstacleUnlockingData& obstacle) {
  BoardPos from{MatchConsts::MAX_MAP_SIZE, MatchConsts::MAX_MAP_SIZE}, to;
  for (const Cell* cell : obstacle.Cells) {
    if (obstacle.Type == "portal" && !IsBlocking(*cell)) continue;
    from = {std::min(from.x, cell->BoardPos.x), std::min(from.y, cell->BoardPos.y)};
    to = {std::max(to.x, cell->BoardPos.x), std::max(to.y, cell->BoardPos.y)};
  }
  const BoardPos sum = from + to, roundedUp = {(sum.x + 1) / 2, (sum.y + 1) / 2};
  const bool isMirrored = IsMirrored(map, roundedUp);
  obstacle.Center = {isMirrored ? sum.x / 2 : roundedUp.x, sum.y / 2};
  if (obstacle.Type == "waterfall") obstacle.Center.y += 2;
  if (obstacle.Type == "waterfall" || obstacle.Type == "woodbridge") --obstacle.Center.x;
  obstacle.Flipped = IsMirrored(map, obstacle.Center);
}

// What an obstacle is paid with, if at all
std::optional<ResourceType> ResourceFor(const ObstacleUnlockingData& obstacle) {
  if (obstacle.Type == "stonebridge") return ResourceType::Stone;
  if (obstacle.Type == "river" && ContainsResource(obstacle.Required)) return ResourceType::Gold;
  const bool isWooden = obstacle.Type == "woodbridge" || obstacle.Type == "waterfall";
  if (isWooden || AsksForResources(obstacle)) return ResourceType::Wood;
  return {};
}

int RollPrice(MatchBoard& board, const ObstacleUnlockingData& obstacle, ResourceType resource) {
  constexpr int kFirstBridgeLevel = 5, kFirstBridgePrice = 5;
  const int level = board.LevelNumber();
  if (resource != ResourceType::Wood) return level + board.Chance().Range(80, 100);
  const bool isFirst = level == kFirstBridgeLevel && obstacle.Type != "river";
  return isFirst ? kFirstBridgePrice : level + board.Chance().Range(60, 80);
}

// All obstacles of a level that cost the same resource have the same price. The player can't
// lower it by leaving the level.
void SetPrices(MatchBoard& board) {
  auto& obstacles = board.MatchBoardData().ObstaclesData;
  auto& prices = board.Player().SavedActiveLevelData.BoardData.ObstaclePrices;
  const auto known = prices;
  for (const auto& [id, obstacle] : obstacles) {
    const auto resource = ResourceFor(obstacle);
    if (!resource || known.Contains(*resource)) continue;
    prices[*resource] = RollPrice(board, obstacle, *resource);
  }
  for (auto& [id, obstacle] : obstacles) {
    const auto resource = ResourceFor(obstacle);
    if (resource) obstacle.Price = {*resource, prices[*resource]};
  }
}

}  // namespace

void SetUpObstacles(MatchBoard& board) {
  MatchBoardData& data = board.MatchBoardData();
  data.ObstaclesData.clear();
  for (const Layer& layer : board.MapData().Layers) {
    if (IsObstacleLayer(layer)) ReadObstacle(layer, data);
  }
  CollectCells(board);
  std::vector<int> unreachable;
  for (auto& [id, obstacle] : data.ObstaclesData) {
    FindCenter(board.MapData(), obstacle);
    if (!CheckPlace(board, obstacle)) unreachable.push_back(id);
  }
  for (const int id : unreachable) data.ObstaclesData.Remove(id);
  SetPrices(board);
}

bool AsksForResources(const ObstacleUnlockingData& obstacle) {
  return ContainsResource(obstacle.Required) || obstacle.Required == "item+resource";
}
