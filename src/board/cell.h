#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "board/board_types.h"
#include "data/game_enums.h"

class QAction;
struct CellSaveData;

// A set of small enumeration values
template <class T>
class FlagSet {
 public:
  FlagSet() = default;
  FlagSet(std::initializer_list<T> flags) {
    for (T flag : flags) Add(flag);
  }

  bool operator==(const FlagSet&) const = default;
  bool Has(T flag) const { return _bits & Bit(flag); }
  void Add(T flag) { _bits |= Bit(flag); }
  void Remove(T flag) { _bits &= ~Bit(flag); }
  void Set(T flag, bool isOn) { isOn ? Add(flag) : Remove(flag); }
  void Clear() { _bits = 0; }

 private:
  static std::uint32_t Bit(T flag) { return 1u << static_cast<int>(flag); }

  std::uint32_t _bits = 0;
};

using CellAttributes = FlagSet<CellAttribute>;

// What a cell can contain besides its chip. The rules only check whether a part is present.
enum class CellPart {
  BaseTile,  // the floor under everything
  Tile,      // ground that a match clears
  Blocker,   // crate, ice or chain
  Geometry,  // a piece of an obstacle, portal or resource vein
  Chest,
  ItemInRock,  // the picture of a buried item or rune
  Edge,        // the border of the field
  Embellishment,
  MiniMapTile,  // the floor on the overview map
  MiniMapRune,
  WayPoint,
};

// One cell of the level's map, and everything that the rules know about it.
struct Cell {
  explicit Cell(::BoardPos at = {}) : BoardPos(at) {}

  ::BoardPos BoardPos;

  // --- The chip
  int ChipType = 0;        // see MatchConsts; 0 is none at present
  int Ice = 0, Chain = 0;  // layers over the chip, which hold it in place
  CellAttributes ChipAttributes;
  bool Enabled = false;  // can hold a chip at all
  bool Locked = false;   // busy with a step, or in an area that is still closed
  bool FallingIntoThisCell = false;
  bool ContainedChip = false;      // has held a chip, so it is filled when its area opens
  bool RemoveIceWithBomb = false;  // the next hit takes all layers of ice
  enum Blast { NoBlast, BombBlast, PowerupBlast };  // BombBlast: bombs and amphoras
  Blast DestroyedWithBombOrPowerup = NoBlast;       // of the chip or crate, in the current step
  std::shared_ptr<QAction> FallingAction;           // the squash of a chip that has landed

  // --- The ground
  ::CellType CellType = ::CellType::CT_Empty;
  ::TileType TileType = ::TileType::TT_None;
  bool ContainsUnderBlockerTile = false;  // the crate covers ground, which reappears after it
  ::TileType UnderBlockerTileType = ::TileType::TT_None;
  ::TileType BlockerType = ::TileType::TT_None;  // the cell's tile when the blocker was placed
  std::optional<::TileType> TileBefore;          // while the tile is being taken
  ItemType HiddenItem = ItemType::None;          // buried here
  CellAttributes TileAttributes;
  int AreaIndex = -1;   // -1: no area
  int Obstacleid = -1;  // of the obstacle that covers the cell; portals count from 1000

  // --- What the player sees
  FlagSet<CellPart> Parts;
  FlagSet<CellPart> HiddenParts;     // parts that wait to be revealed
  FlagSet<CellPart> PartsOnMiniMap;  // parts that the overview map shows already
  bool Visible = false;              // false in areas that are still closed
  bool Highlighted = false;          // a power-up aims at it
  bool ContainsObstacleArt = false;
  int RockPiece = -1;  // of the nine around a buried rune, row by row
  bool IsRockTiedLeft = false, IsRockTiedUp = false;  // to the piece beside it
  bool IsOpened = false;  // its obstacle, chest or vein looks opened or used up
  bool IsWayPoint = false;
  // An outline shows where an item is hidden. Several items may share one.
  bool GlowEffect = false;
  int HighLightsCount = 0;
  std::vector<::BoardPos> HighlightedCells;  // whose outlines belong to this cell's item

  int GetUniqueId() const { return BoardPos.x * 10000 + BoardPos.y; }

  bool IsChip() const { return ChipType > 0; }
  bool IsGem() const {
    return ChipType > MatchConsts::MaxChipsCount + MatchConsts::MaxSpecialChips;
  }
  bool IsGlowingChip() const {
    return ChipType == MatchConsts::SCT_Amphora || ChipType == MatchConsts::SCT_Bomb;
  }
  bool IsIce() const { return Ice > 0; }
  bool IsChain() const { return Chain > 0; }
  bool IsHeld() const { return Ice > 0 || Chain > 0; }
  bool IsBlocker() const {
    return TileType >= ::TileType::TT_Crate && TileType <= ::TileType::TT_TopDirt;
  }
  bool CanContainItem() const {
    return TileType >= ::TileType::TT_Ground && TileType <= ::TileType::TT_TopDirt;
  }
  // Ground, a blocker or a level tile: something that a blast clears
  bool HasClearableTile() const {
    return TileType >= ::TileType::TT_Ground && TileType <= ::TileType::TT_LevelTile;
  }
  bool WillHaveChip() const {
    return Enabled && !Locked && !IsHeld() && TileType != ::TileType::TT_None &&
           (TileType < ::TileType::TT_Crate || TileType == ::TileType::TT_LevelTile);
  }
  bool IsInClosedArea() const { return Locked && !Visible; }
  // Shows or hides all parts of the cell, depending on `Visible`. Way points are always hidden.
  void UpdateVisible() {
    HiddenParts = Visible ? FlagSet<CellPart>{} : Parts;
    if (IsWayPoint) HiddenParts.Add(CellPart::WayPoint);
  }
  bool IsOnMiniMap() const { return PartsOnMiniMap != FlagSet<CellPart>{}; }
  bool ShowsPart(CellPart part) const { return Parts.Has(part) && !HiddenParts.Has(part); }
  bool IsBorder() const { return Parts.Has(CellPart::Edge); }
  bool IsCellGeometry() const { return Parts.Has(CellPart::Geometry); }
  bool IsPortal() const { return Obstacleid >= 1000; }
};

using CellList = std::vector<Cell*>;

// The cells of a map. Pointers to them stay valid for as long as the grid lives.
class CellGrid {
 public:
  CellGrid() = default;
  CellGrid(int width, int height);
  CellGrid(const CellGrid&) = delete;
  CellGrid& operator=(const CellGrid&) = delete;
  CellGrid(CellGrid&&) = default;
  CellGrid& operator=(CellGrid&&) = default;

  int Width() const { return _width; }
  int Height() const { return _height; }
  Cell* Get(int x, int y) {  // null outside the map
    const bool isInside = x >= 0 && y >= 0 && x < _width && y < _height;
    return isInside ? &_cells[static_cast<std::size_t>(y * _width + x)] : nullptr;
  }
  Cell* Get(BoardPos at) { return Get(at.x, at.y); }

  // Row by row
  Cell* begin() { return _cells.data(); }
  Cell* end() { return _cells.data() + _cells.size(); }

 private:
  int _width = 0, _height = 0;
  std::vector<Cell> _cells;
};

void SaveCell(const Cell& cell, CellSaveData& saved);
// Applies the saved values to a cell that is as the map built it.
void LoadCell(Cell& cell, const CellSaveData& saved);
