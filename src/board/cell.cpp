#include "board/cell.h"

#include "data/save_records.h"

CellGrid::CellGrid(int width, int height) : _width(width), _height(height) {
  _cells.reserve(static_cast<std::size_t>(width * height));
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) _cells.emplace_back(BoardPos{x, y});
  }
}

void SaveCell(const Cell& cell, CellSaveData& saved) {
  saved.Visible = cell.Visible;
  saved.ContainsUnderBlockerTile = cell.ContainsUnderBlockerTile;
  saved.Locked = cell.Locked;
  saved.Enabled = cell.Enabled;
  saved.ContainsObstacleArt = cell.ContainsObstacleArt;
  saved.VisibleOnMiniMap = cell.IsOnMiniMap();
  saved.GlowEffect = cell.GlowEffect;
  saved.CellType = cell.CellType;
  saved.Obstacleid = cell.Obstacleid;
  saved.AreaIndex = cell.AreaIndex;
  saved.ChipType = cell.ChipType;
  saved.Chain = cell.Chain;
  saved.Ice = cell.Ice;
  saved.TileType = cell.TileType;
  saved.HiddenItem = cell.HiddenItem;
  saved.UnderBlockerTileType = cell.UnderBlockerTileType;
  saved.BoardPos = cell.BoardPos;
  saved.HighLightsCount = cell.HighLightsCount;
  saved.HighlightedCells = cell.HighlightedCells;
}

namespace {

// Removes the parts that were already gone when the level was saved.
void RestoreParts(Cell& cell, const Cell& asBuilt) {
  const bool isPlainFloor =
      cell.TileType == TileType::TT_Normal_1 || cell.TileType == TileType::TT_Normal_2;
  if (isPlainFloor) cell.Parts.Remove(CellPart::Tile);
  if (cell.CellType == CellType::CT_Normal) cell.Parts.Remove(CellPart::ItemInRock);
  if (cell.CellType == CellType::CT_Rune) {
    cell.Parts.Set(CellPart::ItemInRock, cell.HiddenItem != ItemType::None);
    cell.Parts.Set(CellPart::MiniMapRune, cell.HiddenItem != ItemType::None);
  }
  const bool crateIsGone =
      asBuilt.CellType == CellType::CT_Crate && cell.CellType != CellType::CT_Crate;
  if (crateIsGone || (asBuilt.IsHeld() && !cell.IsHeld())) cell.Parts.Remove(CellPart::Blocker);
}

}  // namespace

void LoadCell(Cell& cell, const CellSaveData& saved) {
  const Cell asBuilt = cell;

  cell.Visible = saved.Visible;
  cell.ContainsUnderBlockerTile = saved.ContainsUnderBlockerTile;
  cell.Locked = saved.Locked && !saved.Visible;  // the step that locked it is over
  cell.Enabled = saved.Enabled;
  cell.ContainsObstacleArt = saved.ContainsObstacleArt;
  cell.GlowEffect = saved.GlowEffect;
  cell.CellType = saved.CellType;
  cell.Obstacleid = saved.Obstacleid;
  cell.AreaIndex = saved.AreaIndex;
  cell.ChipType = saved.ChipType;
  cell.Chain = saved.Chain;
  cell.Ice = saved.Ice;
  cell.TileType = saved.TileType;
  cell.HiddenItem = saved.HiddenItem;
  cell.UnderBlockerTileType = saved.UnderBlockerTileType;
  cell.HighLightsCount = saved.HighLightsCount;
  cell.HighlightedCells = saved.HighlightedCells;

  cell.ChipAttributes.Clear();
  cell.ContainedChip = cell.ContainedChip || cell.IsChip();
  RestoreParts(cell, asBuilt);
  if (saved.VisibleOnMiniMap) cell.PartsOnMiniMap = cell.Parts;
  if (cell.Visible) cell.UpdateVisible();
}
