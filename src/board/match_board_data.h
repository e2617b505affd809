#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "board/cell.h"
#include "data/save_records.h"
#include "engine/basics/ordered_map.h"

struct ObstaclePrice {
  ResourceType resource = ResourceType::Wood;
  int amount = 0;
};

// An obstacle that closes an area until it is paid for.
struct ObstacleUnlockingData {
  int Id = -1;
  int UnlockedFromArea = -1;
  bool Flipped = false;
  std::string Type;      // "river", "gate"...
  std::string Item;      // the name of the tool that opens it
  std::string Required;  // "item", "minigame", "resource"...
  std::string UnlockSound;
  ObstaclePrice Price;  // besides the tool
  CellList Cells;
  BoardPos Center;
  BoardPos CellPosWithType;
  bool Unlocked = false, Unlocking = false;
  std::set<int> ConnectedAreas;
  bool BlinkingLock = false;
  bool EnoughResources = false;

  // A waterfall takes a tool as well as wood, even if its map only asks for wood.
  bool NeedsTool() const {
    return Required.starts_with("item") || (Type == "waterfall" && Required != "minigame");
  }

  // Where its padlock hangs, in the world
  Vec2 GetBestVisibleOBCell() const {
    return WorldPosOf(Center) - Vec2{MatchConsts::CELL_SIZE / 200.0f, 0};
  }
};

enum class TreasureChestType { TCT_ItemKey, TCT_RevudeGame };

struct TreasureChest {
  int Id = -1;
  TreasureChestType Type = TreasureChestType::TCT_RevudeGame;
  CellList Cells;
  BoardPos Pos;  // its middle
  bool IsOpened = false;
  int AreaIndex = -1;
  bool Flipped = false;
};

struct ResourceVein {
  int Id = -1;
  ResourceType Type = ResourceType::Gold;
  CellList Cells;
  BoardPos Pos;  // its top left cell
  int Capacity = 0;
  int AreaIndex = -1;

  bool IsEmpty() const { return Capacity <= 0; }
  BoardPos CenterPos() const { return Pos + MatchConsts::ResourceVeinSize / 3; }
};

// The state of the level that is being played. It outlives its board, for the windows that follow.
// Saves hold only what this inherits, and what `SaveLoadStrategy` adds.
struct MatchBoardData : KeptLevelData {
  ::LevelType LevelType = ::LevelType::Normal;
  bool Initialized = false;  // filled from its map
  bool RestoreLevelFromSavedState = false;

  int MovesLimit = 0;  // of the level
  int JumpUsed = 0;
  int PrevArea = 0;
  bool AddedLastLevelTilesHint = false;

  // --- What the level's features keep here
  OrderedMap<int, ObstacleUnlockingData> ObstaclesData;
  std::vector<TreasureChest> TreasureChestsData;
  std::vector<ResourceVein> ResourceVeinsData;
  std::vector<WayPointData> WayPointDatas;
  bool IsChestWorks = false;  // one is being opened
  float BoardMoveAdditionalSpeed = 1;

  // Values about this level for the statistics service, by name
  OrderedMap<std::string, std::string> SessionData;

  FieldAreaData* ActiveAreaData();  // null when the area has no cells
  void CheckBadge() { BadgeStatistic.CheckBadge(); }
};
