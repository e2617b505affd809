#include "hud/overview/map_chart.h"

#include "board/match_board.h"
#include "data/game_data.h"
#include "data/user_data.h"
#include "engine/basics/lists.h"

namespace {

constexpr CellPart kLandParts[] = {CellPart::MiniMapTile, CellPart::Geometry, CellPart::Chest};

bool HasLand(FlagSet<CellPart> parts) {
  return std::ranges::any_of(kLandParts, [parts](CellPart part) { return parts.Has(part); });
}

bool IsSeen(const Cell* cell) {
  return HasLand(cell->PartsOnMiniMap);
}

Terrain GroundOf(const Cell& cell) {
  if (cell.IsBlocker()) return Terrain::Crate;
  if (cell.IsHeld()) return Terrain::Ice;
  switch (cell.TileType) {
    case TileType::TT_Ground:
      return Terrain::Dirt;
    case TileType::TT_Grass:
      return Terrain::Grass;
    case TileType::TT_Sand:
      return Terrain::Sand;
    case TileType::TT_LevelTile:
      return Terrain::LevelTile;
    case TileType::TT_ItemRock:
      return Terrain::Rock;
    default:
      return Terrain::Floor;
  }
}

Vec2 MiddleOf(const CellList& cells) {
  Vec2 sum;
  for (const Cell* cell : cells) sum += cell->BoardPos.ToVec2();
  return sum / static_cast<float>(cells.size()) + Vec2{0.5f, 0.5f};
}

std::string_view SpriteOf(ResourceType resource) {
  if (resource == ResourceType::Wood) return "art/ui/icons/icon_wood";
  return resource == ResourceType::Stone ? "art/ui/icons/icon_stone" : "art/ui/icons/icon_gold";
}

}  // namespace

Terrain TerrainOf(const Cell& cell, bool revealed) {
  if (!HasLand(cell.Parts) || cell.CellType == CellType::CT_Embelishment) return Terrain::Void;
  if (!IsSeen(&cell)) return revealed ? Terrain::Distant : Terrain::Fog;
  switch (cell.CellType) {
    case CellType::CT_Obstacle:
    case CellType::CT_ResourceVein:
    case CellType::CT_TreasureChest:
      return cell.IsOpened ? Terrain::Ruin : Terrain::Covered;
    case CellType::CT_Rune:
      return Terrain::Rock;
    default:
      return GroundOf(cell);
  }
}

std::vector<MapMark> MarksOf(MatchBoard& board, bool revealed) {
  const MatchBoardData& data = board.MatchBoardData();
  std::vector<MapMark> marks;
  const auto mark = [&](std::string_view sprite, const CellList& cells, bool isKnown) {
    if (cells.empty() || (!isKnown && std::ranges::none_of(cells, IsSeen))) return;
    const Vec2 middle = MiddleOf(cells);
    // A mark on unexplored land gets mist below it, not sea.
    const Cell* below = board.GetCell(static_cast<int>(middle.x), static_cast<int>(middle.y));
    const bool isInMist = !revealed && !IsSeen(below);
    if (isInMist) marks.push_back({"art/hud/map_mist", middle, 7});
    marks.push_back({sprite, middle, 3.6f});
  };
  for (const auto& [id, obstacle] : data.ObstaclesData) {
    if (!obstacle.Unlocked) mark("art/board/marks/ObstacleLock", obstacle.Cells, false);
  }
  for (const ResourceVein& vein : data.ResourceVeinsData) {
    if (!vein.IsEmpty()) mark(SpriteOf(vein.Type), vein.Cells, false);
  }
  for (const TreasureChest& chest : data.TreasureChestsData) {
    const bool isKnown = board.Player().UpgradeTreasureChestShownOnMap;
    if (!chest.IsOpened) mark("art/board/marks/TreasureChestOnMap", chest.Cells, isKnown);
  }
  for (Cell* rune : board.itemsInRock) mark("art/board/marks/MapRune", {rune}, revealed);
  return marks;
}

std::optional<MapMark> CloudOver(const Island& island, CellGrid& cells) {
  CellList land;
  for (const BoardPos at : island) land.push_back(cells.Get(at));
  const bool isSecret = land.front()->AreaIndex == MatchConsts::HIDDEN_AREA_INDEX;
  if (isSecret || !land.front()->Visible || std::ranges::any_of(land, IsSeen)) return {};
  return MapMark{"art/hud/map_cloud", MiddleOf(land), 13};
}

std::vector<MapHighlight> HiddenItemHighlights(MatchBoard& board) {
  constexpr int kReach = 30, kNear = 6;
  std::vector<MapHighlight> found;
  if (!board.Player().ItemMap) return found;
  const BoardPos center = board.CenterPos();
  for (const Cell& cell : board.Cells()) {
    const auto [dx, dy] = cell.BoardPos - center;
    const int distance = std::max(std::abs(dx), std::abs(dy));
    if (cell.HiddenItem == ItemType::None || distance > kReach) continue;
    const float faded = std::max(1 - static_cast<float>(distance) / kReach, 0.1f);
    found.push_back({cell.BoardPos, distance < kNear ? 1 : faded});
  }
  return found;
}

std::vector<MapHighlight> ObstacleHighlights(MatchBoard& board) {
  std::vector<MapHighlight> found;
  for (const auto& [id, obstacle] : board.MatchBoardData().ObstaclesData) {
    const bool hasItem =
        Contains(board.Player().ObstacleItems, GameData::GetInventoryItemFromString(obstacle.Item));
    const bool needsBoth = obstacle.NeedsTool() && obstacle.Required != "item";
    const bool canOpen =
        needsBoth ? hasItem && obstacle.EnoughResources : hasItem || obstacle.EnoughResources;
    if (canOpen && !obstacle.Unlocked) found.push_back({obstacle.Center, 1});
  }
  return found;
}

OverviewGeometry::OverviewGeometry(const MatchBoardData& data, BoardPos boardSize) {
  BoardPos min = boardSize, max;
  for (const auto& [index, area] : data.AreaData) {
    min = {std::min(min.x, area.BoundRectTL.x), std::min(min.y, area.BoundRectTL.y)};
    max = {std::max(max.x, area.BoundRectRB.x), std::max(max.y, area.BoundRectRB.y)};
  }
  if (min.x > max.x) std::swap(min, max);  // no areas: the whole board
  center = (min + max) / 2;
  size = max - min;
}

float OverviewGeometry::CameraSize() const {
  constexpr float kSizePerCell = 0.5f, kSmallest = 30;
  return std::max(static_cast<float>(std::max(size.x, size.y)) * kSizePerCell, kSmallest);
}

std::optional<BoardPos> OverviewGeometry::CellAt(Vec2 point) const {
  constexpr float kHalf = 512;
  const Vec2 whole{std::trunc(point.x), -std::trunc(point.y)};
  if (std::abs(whole.x) > kHalf || std::abs(whole.y) > kHalf) return {};
  const Vec2 at = whole / PixelsPerCell() + center.ToVec2();
  return BoardPos{static_cast<int>(at.x), static_cast<int>(at.y)};
}
