#include "features/resource_vein_strategy.h"

#include <algorithm>
#include <cstdlib>

#include "app/events/event_manager.h"
#include "board/match_board.h"
#include "data/user_data.h"
#include "engine/basics/lists.h"
#include "features/blocks.h"
#include "features/map_tiles.h"
#include "features/resources_strategy.h"

namespace {

constexpr int kPointsForMining = 2, kPointsForUsingUp = 50;
constexpr float kFlightTime = 0.4f;  // of what was mined
constexpr float kLastTime = 1;       // until a used-up vein crumbles

ResourceType TypeOf(std::string_view name) {
  if (name == "rt_wood") return ResourceType::Wood;
  return name == "rt_rock" ? ResourceType::Stone : ResourceType::Gold;
}

int AreaOf(const ResourceVein& vein, const Cell& center) {
  if (center.AreaIndex != -1) return center.AreaIndex;
  const auto found =
      std::ranges::find_if(vein.Cells, [](const Cell* cell) { return cell->AreaIndex != -1; });
  return found == vein.Cells.end() ? -1 : (*found)->AreaIndex;
}

// A vein in a closed area becomes visible with it.
void PlaceInArea(MatchBoard& board, ResourceVein& vein) {
  const Cell* center = board.GetCell(vein.CenterPos());
  if (!center) return;
  const int area = AreaOf(vein, *center);
  for (Cell* cell : vein.Cells) {
    cell->Visible = IsOpenFromStart(area);
    if (!cell->IsCellGeometry()) continue;
    cell->HiddenParts.Set(CellPart::Geometry, !cell->Visible);
    cell->AreaIndex = area;
  }
  vein.AreaIndex = area == MatchConsts::HIDDEN_AREA_INDEX ? 0 : area;
}

ResourceVein MakeVein(MatchBoard& board, const Layer& layer, BoardPos at, std::string_view type) {
  const bool isMirrored = layer.At(at.x, at.y).flippedHorizontally;
  ResourceVein vein;
  vein.Type = TypeOf(type);
  vein.Pos = isMirrored ? BoardPos{at.x + 1 - MatchConsts::ResourceVeinSize.x, at.y} : at;
  vein.Cells = CellsOfBlock(board, vein.Pos, MatchConsts::ResourceVeinSize);
  vein.Capacity = MatchConsts::ResourceVeinCapacity;
  PlaceInArea(board, vein);
  return vein;
}

bool IsRock(const Cell& cell) {
  if (cell.TileAttributes.Has(CellAttribute::CA_RV_Accessible)) return false;
  return cell.TileType == TileType::TT_None ||
         (cell.TileType == TileType::TT_Normal_2 && cell.CellType == CellType::CT_ResourceVein);
}

bool IsCellConnectedToVein(const ResourceVein& vein, const Cell& matched) {
  return std::ranges::any_of(vein.Cells, [&](const Cell* cell) {
    const auto [x, y] = cell->BoardPos - matched.BoardPos;
    return std::abs(x) + std::abs(y) == 1 && IsRock(*cell);
  });
}

void Pay(MatchBoard& board, const ResourceVein& vein, int mined) {
  constexpr float kShakeTime = 0.3f;
  const int paid = Doubled(board.MatchBoardData(), vein.Type, mined);
  const Vec2 at = board.Camera().WorldToCanvas(WorldPosOf(vein.CenterPos()));
  board.View().PlaySound("resource_vein_match");
  EventManager::OnResourceVeinGiveResource.Call(
      {{"type", vein.Type}, {"amount", paid}, {"x", at.x}, {"y", at.y}});
  board.View().VeinShakes(vein, static_cast<float>(paid) / 300, kShakeTime);
  PayPlayer(board, vein.Type, mined);
}

void RememberInProgress(MatchBoard& board, const Cell& center) {
  MapPointData* level = board.Player().MapPointsData.Find(std::to_string(board.LevelNumber()));
  if (level) AddOnce(level->DepletedResourceVeins, center.GetUniqueId());
}

void DestroyVein(MatchBoard& board, const ResourceVein& vein) {
  constexpr float kEffectTime = 1.5f;
  const Cell* center = board.GetCell(vein.CenterPos());
  board.View().PlaySound("resource_vein_deplete");
  ++board.MatchBoardData().BadgeStatistic.ResourceVeinsDepleted;
  ShowOpened(board, vein.Cells, true);
  if (!center) return;
  board.View().ShowEffect("VeinDepleted", *center, kEffectTime);
  const Vec2 at = board.Camera().WorldToCanvas(WorldPosOf(center->BoardPos));
  EventManager::OnResourceVeinDepleted.Call(
      {{"x", at.x + MatchConsts::CELL_SIZE / 2.0f}, {"y", at.y}});
  board.AddScorePoints(*center, kPointsForUsingUp);
  board.UpdateBoardStatistic(false);
  RememberInProgress(board, *center);
  board.CountForDailyQuest(DailyQuestType::Clear_X_ResourceVeins);
}

}  // namespace

void ResourceVeinStrategy::OnInit(MatchBoard& board) {
  std::vector<ResourceVein>& veins = board.MatchBoardData().ResourceVeinsData;
  veins.clear();
  ForEachMapTile(board.MapData(), "Resource veins", "veintype",
                 [&](const Layer& layer, BoardPos at, const std::string& type) {
                   veins.push_back(MakeVein(board, layer, at, type));
                   veins.back().Id = static_cast<int>(veins.size()) - 1;
                 });
  board.MatchBoardData().BadgeStatistic.ResourceVeinsTotal = static_cast<int>(veins.size());

  const UserData& player = board.Player();
  if (!player.IsCurrentLevelSaved()) return;
  for (const auto& saved : player.SavedActiveLevelData.BoardData.OpenedResourceVeins) {
    const auto vein = std::ranges::find(veins, saved.Id, &ResourceVein::Id);
    if (vein == veins.end()) continue;
    vein->Capacity = saved.Capacity;
    if (vein->IsEmpty()) ShowOpened(board, vein->Cells, false);
  }
}

void ResourceVeinStrategy::OnMatch(MatchBoard& board, RefreshType, BoardPos,
                                   const CellList& cells) {
  for (ResourceVein& vein : board.MatchBoardData().ResourceVeinsData) {
    if (!vein.IsEmpty()) Mine(board, vein, cells);
  }
}

void ResourceVeinStrategy::Mine(MatchBoard& board, ResourceVein& vein, const CellList& cells) {
  const int yield = board.Player().Extractor ? 4 : 3;
  int mined = 0;
  for (const Cell* cell : cells) {
    if (!IsCellConnectedToVein(vein, *cell)) continue;
    mined += yield;
    board.View().VeinMined(vein, *cell, kFlightTime);
    board.AddScorePoints(*cell, kPointsForMining, true);
  }
  mined = std::min(mined, vein.Capacity);
  if (mined == 0) return;
  vein.Capacity -= mined;
  board.MatchBoardData().BadgeStatistic.resourseColected += mined;
  AfterOrAtSave(kFlightTime, [&board, &vein, mined] { Pay(board, vein, mined); });
  if (!vein.IsEmpty()) return;
  AfterOrAtSave(kLastTime, [this, &board, &vein] {
    constexpr float kRefreshDelay = 2;
    DestroyVein(board, vein);
    After(kRefreshDelay, [&board] { board.SetMustRefresh(RefreshType::RT_Normal); });
  });
}

void ResourceVeinStrategy::OnSetValue(MatchBoard& board, BoardValueType type, int, float,
                                      BoardPos at) {
  if (type != BoardValueType::BVT_DepleteVeinByCheat) return;
  for (ResourceVein& vein : board.MatchBoardData().ResourceVeinsData) {
    if (!Contains(vein.Cells, at) || vein.IsEmpty()) continue;
    vein.Capacity = 0;
    return DestroyVein(board, vein);
  }
}
