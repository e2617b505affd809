/*
 * Turns the layers of a read map into the cells of a new board. BuildCells first translates the
 * properties of every tile of every tileset into a TileMeaning, then walks the layers in the map's
 * order and hands each placed tile to the function that kLayerKinds pairs with the layer's name.
 * Those functions share no state but the cell itself: they build on what earlier layers left
 * there, so the order of the layers decides the result.
 */
#include "board/level/cell_builder.h"

#include <array>
#include <string_view>

namespace {

// What the properties of a tile mean, read once for all places that have it.
struct TileMeaning {
  // None means that the tile has no cell_type, Floor that it has one without a kind of its own,
  // such as "empty".
  enum Kind { None, Floor, Ground, Crate, Mound, Ice, Chain } kind = None;
  TileType ground = TileType::TT_Normal_2;
  int layers = 0;  // of ice or chain
  int chip = -1;
  bool isOpen = false;  // the cell stays playable under the picture
  bool isAccessible = false, opensOnRepair = false, hasNoPopup = false;
  bool isChestMiddle = false, isRune = false;
};

// The flags go by presence: accessible="false" still sets isAccessible, as HasProperty doesn't
// look at the value. Texts are compared in lower case because PropertyCollection stores them so.
TileMeaning MeaningOf(const PropertyCollection& properties) {
  struct Ground {
    std::string_view name;
    TileType type;
  };
  constexpr std::array<Ground, 4> kGrounds = {{{"dirt", TileType::TT_Ground},
                                               {"grass", TileType::TT_Grass},
                                               {"sand", TileType::TT_Sand},
                                               {"leveltile", TileType::TT_LevelTile}}};
  TileMeaning tile;
  if (properties.HasProperty("cell_type")) {
    const std::string type = properties.GetPropertyAsString("cell_type");
    tile.kind = TileMeaning::Floor;
    for (const Ground& ground : kGrounds) {
      if (type != ground.name) continue;
      tile.kind = TileMeaning::Ground;
      tile.ground = ground.type;
    }
    if (type == "crate") tile.kind = TileMeaning::Crate;
    // The value "ground" is a mound that blocks, which AddBlocker builds like a crate; the open
    // kinds of ground are those in kGrounds.
    if (type == "ground" || type == "topground") tile.kind = TileMeaning::Mound;
    if (type == "ice") {
      tile.kind = TileMeaning::Ice;
      tile.layers = properties.GetPropertyAsInt("broken");
    }
    if (type == "chain") {
      tile.kind = TileMeaning::Chain;
      const std::string chain = properties.GetPropertyAsString("type");
      tile.layers = chain == "double" ? 2 : chain == "single" ? 1 : 0;
    }
  }
  if (properties.HasProperty("chip_type")) tile.chip = properties.GetPropertyAsInt("chip_type");
  tile.isAccessible = properties.HasProperty("accessible");
  // An accessible tile that also has obstacletype closes its cell, yet isAccessible stays set, so
  // the cell still gets the matching attribute.
  tile.isOpen = tile.isAccessible && !properties.HasProperty("obstacletype");
  tile.opensOnRepair = properties.HasProperty("unlockable");
  tile.hasNoPopup = properties.HasProperty("nopopup");
  tile.isChestMiddle = properties.HasProperty("chesttype");
  tile.isRune = properties.HasProperty("isrune");
  return tile;
}

// Area 0 and below need no opening. The hidden area counts as shown too, so AddGround makes its
// cells visible and doesn't lock them.
bool IsShownFromStart(int area) {
  return area < 1 || area == MatchConsts::HIDDEN_AREA_INDEX;
}

// Sets the hidden flag both ways, so the last layer that adds a part decides whether it shows.
void AddPart(Cell& cell, CellPart part, bool isShown) {
  cell.Parts.Add(part);
  cell.HiddenParts.Set(part, !isShown);
}

// Must run while TileType still holds the ground, which is kept as the tile under the crate before
// TT_Crate replaces it. The range test relies on the order of the values in TileType.
void MakeCrate(Cell& cell) {
  if ((cell.TileType >= TileType::TT_Ground && cell.TileType <= TileType::TT_Sand) ||
      cell.TileType == TileType::TT_LevelTile) {
    cell.ContainsUnderBlockerTile = true;
    cell.UnderBlockerTileType = cell.TileType;
  }
  cell.Enabled = false;
  cell.TileType = TileType::TT_Crate;
  cell.CellType = CellType::CT_Crate;
  cell.ChipType = MatchConsts::NoChipEver;
}

// Copies the tile type as it stands, so a crate has to be made first; with ice or a chain it is
// the type that the cell already had.
void AddBlockerPart(Cell& cell) {
  cell.BlockerType = cell.TileType;
  AddPart(cell, CellPart::Blocker, IsShownFromStart(cell.AreaIndex));
}

// Covers the cell with a large picture, which closes it unless the picture leaves a way there.
void Cover(Cell& cell, CellType type, const TileMeaning& tile) {
  if (!tile.isOpen) {
    cell.ChipType = 0;
    cell.Enabled = false;
  }
  cell.CellType = type;
  // The rest concerns a disabled cell that counts as a blocker. On an open way it goes back to
  // being a crate, in place of the type just set, and is marked as containing a chip. Under a
  // closing picture its tile becomes plain floor.
  if (cell.Enabled || !cell.IsBlocker()) return;
  if (tile.isOpen) {
    cell.CellType = CellType::CT_Crate;
    cell.ChipType = MatchConsts::NoChipEver;
    cell.ContainedChip = true;
  } else {
    cell.TileType = TileType::TT_Normal_2;
  }
}

// ---- One function for each kind of layer

void AddGround(Cell& cell, const TileMeaning& tile, int area) {
  if (tile.kind == TileMeaning::None) {
    cell.Enabled = false;
  } else {
    cell.Enabled = true;
    cell.AreaIndex = area;
    cell.CellType = CellType::CT_Normal;
    if (tile.kind == TileMeaning::Crate) {
      MakeCrate(cell);
      AddBlockerPart(cell);
    } else {
      cell.TileType = tile.ground;
    }
    if (cell.ChipType == 0) cell.ChipType = MatchConsts::ChipAvailableValue;
  }

  // The second test matters for a tile without cell_type, which leaves AreaIndex alone: over a
  // cell of the hidden area, the cell stays visible.
  cell.Visible = IsShownFromStart(area) || cell.AreaIndex == MatchConsts::HIDDEN_AREA_INDEX;
  if (!cell.Visible) cell.Locked = true;
  if (tile.kind == TileMeaning::None) return;
  AddPart(cell, CellPart::BaseTile, cell.Visible);
  AddPart(cell, CellPart::MiniMapTile, cell.Visible);
  if (tile.kind == TileMeaning::Ground) AddPart(cell, CellPart::Tile, cell.Visible);
}

void AddMainGround(Cell& cell, const TileMeaning& tile, const Layer&) {
  AddGround(cell, tile, 0);
}
void AddNewGround(Cell& cell, const TileMeaning& tile, const Layer& layer) {
  AddGround(cell, tile, layer.Index);
}
void AddHiddenGround(Cell& cell, const TileMeaning& tile, const Layer&) {
  AddGround(cell, tile, MatchConsts::HIDDEN_AREA_INDEX);
}

// The edge's state is read before AddPart changes it, so an edge that area 0 shows stays visible
// when area 3 adds it again.
void AddEdge(Cell& cell, const TileMeaning&, const Layer& layer) {
  cell.AreaIndex = layer.Index;
  // Two areas may share an edge.
  AddPart(cell, CellPart::Edge, IsShownFromStart(layer.Index) || cell.ShowsPart(CellPart::Edge));
}

void AddEdgeEmbellishment(Cell& cell, const TileMeaning&, const Layer& layer) {
  cell.AreaIndex = layer.Index;
  AddPart(cell, CellPart::Embellishment, IsShownFromStart(layer.Index));
}

void AddGridEmbellishment(Cell& cell, const TileMeaning& tile, const Layer& layer) {
  AddEdgeEmbellishment(cell, tile, layer);
  Cover(cell, CellType::CT_Embelishment, tile);
}

// Ice and chains leave Enabled and ChipType as they are, while a crate or mound closes the cell
// through MakeCrate.
void AddBlocker(Cell& cell, const TileMeaning& tile, const Layer&) {
  cell.ContainedChip = true;
  if (tile.kind == TileMeaning::Crate || tile.kind == TileMeaning::Mound) MakeCrate(cell);
  if (tile.kind == TileMeaning::Ice) cell.Ice = tile.layers;
  if (tile.kind == TileMeaning::Chain && tile.layers > 0) cell.Chain = tile.layers;
  AddBlockerPart(cell);
}

// A rune keeps its cell when an accessible tile is laid over it: the early return leaves out the
// whole obstacle. This works if the Runes layer comes first.
void AddObstacle(Cell& cell, const TileMeaning& tile, const Layer& layer) {
  if (tile.isAccessible && cell.CellType == CellType::CT_Rune) return;
  if (cell.AreaIndex == -1) cell.AreaIndex = layer.Index;
  cell.ContainsObstacleArt = true;
  // A portal is numbered by its GemsAreaIndex plus 1000, so 3 gives 1003; other obstacles take the
  // layer's index, 3 for "Obstacle-3".
  cell.Obstacleid = layer.NameWithoutIndex == "Portal"
                        ? layer.Properties.GetPropertyAsInt("GemsAreaIndex") + 1000
                        : layer.Index;
  AddPart(cell, CellPart::Geometry, false);  // until its area is open
  Cover(cell, CellType::CT_Obstacle, tile);
  if (tile.opensOnRepair) cell.TileAttributes.Add(CellAttribute::CA_OB_OpenOnRepair);
  if (tile.isAccessible) cell.TileAttributes.Add(CellAttribute::CA_OB_Accessible);
  if (tile.hasNoPopup) cell.TileAttributes.Add(CellAttribute::CA_NoPopup);
}

void AddVein(Cell& cell, const TileMeaning& tile, const Layer&) {
  AddPart(cell, CellPart::Geometry, true);
  Cover(cell, CellType::CT_ResourceVein, tile);
  if (tile.isAccessible) cell.TileAttributes.Add(CellAttribute::CA_RV_Accessible);
}

void AddChest(Cell& cell, const TileMeaning& tile, const Layer&) {
  AddPart(cell, CellPart::Chest, true);
  if (tile.isChestMiddle) cell.TileAttributes.Add(CellAttribute::CA_TC_Start);
  Cover(cell, CellType::CT_TreasureChest, tile);
}

void AddRune(Cell& cell, const TileMeaning& tile, const Layer&) {
  if (!tile.isRune) return;
  cell.CellType = CellType::CT_Rune;
  cell.TileType = TileType::TT_Normal_2;
  cell.ChipType = MatchConsts::NoChipEver;
  cell.Enabled = false;
}

// IsChip is asked once ChipType has changed, and its answer overwrites the true that AddBlocker
// may have set.
void AddGamePiece(Cell& cell, const TileMeaning& tile, const Layer&) {
  if (tile.chip < 0) return;
  cell.ChipType = tile.chip;
  cell.ContainedChip = cell.IsChip();
}

void AddWayPoint(Cell& cell, const TileMeaning&, const Layer&) {
  cell.IsWayPoint = true;
  AddPart(cell, CellPart::WayPoint, false);
}

struct LayerKind {
  std::string_view name;
  void (*addTile)(Cell&, const TileMeaning&, const Layer&);
};
// Names are matched exactly, case included, after the area number has been cut off: "New-3" is
// found as "New". A layer with another name adds nothing to the cells.
constexpr std::array<LayerKind, 17> kLayerKinds = {{
    {"Main", AddMainGround},
    {"New", AddNewGround},
    {"HiddenArea", AddHiddenGround},
    {"Edges", AddEdge},
    {"Edges Overlay", AddEdgeEmbellishment},
    {"Edges Embelishments", AddEdgeEmbellishment},
    {"Edges Embelishments Overlay", AddEdgeEmbellishment},
    {"Grid Embellishments", AddGridEmbellishment},
    {"Blockers", AddBlocker},
    {"Obstacle", AddObstacle},
    {"Portal", AddObstacle},
    {"Resource veins", AddVein},
    {"TreasureChests", AddChest},
    {"TreasureChestsMap", AddChest},
    {"Runes", AddRune},
    {"Game Pieces", AddGamePiece},
    {"Node Arrows", AddWayPoint},
}};

}  // namespace

// Expects a map as ReadMap makes it: TileSet and CurrentID are indices into `meanings`, and no
// layer is larger than the map, so cells.Get is asked for places inside the grid.
CellGrid BuildCells(const Map& map) {
  std::vector<std::vector<TileMeaning>> meanings;
  for (const TileSet& set : map.TileSets) {
    std::vector<TileMeaning>& tiles = meanings.emplace_back();
    for (const Tile& tile : set.Tiles) tiles.push_back(MeaningOf(tile.Properties));
  }

  CellGrid cells(map.Width, map.Height);
  for (const Layer& layer : map.Layers) {
    for (const LayerKind& kind : kLayerKinds) {
      if (kind.name != layer.NameWithoutIndex) continue;
      for (std::size_t i = 0; i < layer.Tiles.size(); ++i) {
        const Tile* tile = layer.Tiles[i].Tile;
        if (!tile) continue;
        const int at = static_cast<int>(i);
        // Tiles lie row by row: in a layer 10 wide, number 23 is column 3, row 2.
        kind.addTile(*cells.Get(at % layer.Width, at / layer.Width),
                     meanings[static_cast<std::size_t>(tile->TileSet)]
                             [static_cast<std::size_t>(tile->CurrentID)],
                     layer);
      }
    }
  }
  return cells;
}
