#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "data/board_records.h"
#include "data/chip_sequence.h"
#include "data/game_enums.h"
#include "engine/basics/ordered_map.h"
#include "engine/files/fields.h"

// The records inside a player's save. Their field lists are its format: a changed name or type
// needs a new structure version and a step that upgrades older saves.

struct UserData;

// Flags of a saved cell, written as seven letters: "TFFTFFF".
struct CellFlags {
  bool Visible = false;
  bool ContainsUnderBlockerTile = false;
  bool Locked = false;
  bool Enabled = false;
  bool ContainsObstacleArt = false;
  bool VisibleOnMiniMap = false;
  bool GlowEffect = false;

  std::string Letters() const;
  void SetSV(std::string_view letters);  // ignores texts of another length
};
template <>
struct FieldType<CellFlags> {
  static void FromJson(CellFlags& flags, const JsonValue& json) { flags.SetSV(json.String()); }
  static void ToJson(const CellFlags& flags, JsonWriter& json) { json.String(flags.Letters()); }
};

struct CellSaveData : CellFlags {
  ::CellType CellType = ::CellType::CT_Empty;
  int Obstacleid = 0;
  int AreaIndex = 0;
  int ChipType = 0;
  int Chain = 0;
  int Ice = 0;
  ::TileType TileType = ::TileType::TT_Normal_1;
  ItemType HiddenItem = ItemType::Gem;
  ::TileType UnderBlockerTileType = ::TileType::TT_Normal_1;
  std::vector<::BoardPos> HighlightedCells;
  ::BoardPos BoardPos;
  int HighLightsCount = 0;

  void Fields(FieldVisitor& field);
};

struct ResourceVeinSaveData {
  int Id = 0, Capacity = 0;

  void Fields(FieldVisitor& field);
};

// What a level in play shares with its save. Whatever must come back when the player returns to
// the level goes here, and into `Fields` below.
struct KeptLevelData {
  // --- Moves and points
  int MoveCount = 0;  // left
  int MovesUsed = 0, ExtraMoveCount = 0, FewestMoves = 0;
  bool InfiniteMoves = false, SuperSaleInfiniteMoves = false;
  bool OutOfMovesSurveyShowed = false;
  int OutOfMovesCount = 0;
  bool ButtonResurrect = false, ButtonWatchAd = false;  // offers that were taken
  int Timer = 0;
  ScoresData Scores;
  int Vazur3 = 0;  // matches
  int Match4 = 0, Match5 = 0, Match6 = 0, Match7 = 0;

  // --- Areas and goals
  OrderedMap<int, FieldAreaData> AreaData;
  int ActiveArea = 0;
  ::BadgeStatistic BadgeStatistic;
  int visibleCellsOnMap = 0;
  int ValidTiles = 0;                    // tiles that can still hide an item
  std::vector<ItemType> MandatoryItems;  // must be found; the last tiles hold them

  // --- What the level's features keep here
  std::vector<PowerUpType> UsedPowerupsHistory;
  DoubleResouceTimer doubleResouceTimerData;
  int GoldTreasureChestKeysAvailable = 0, SilverTreasureChestKeysAvailable = 0;
};

// The board of a saved level, apart from its cells.
struct MatchBoardSaveData : KeptLevelData {
  BoardPos BoardPosition;  // under the middle of the screen
  OrderedMap<ResourceType, float> CollectedResources;
  OrderedMap<ResourceType, float> StartResources;
  OrderedMap<ResourceType, float> GainedResources;  // everything collected, spent or not
  std::vector<int> OpenedTreasureChests;
  std::vector<int> OpenedObstacles;
  OrderedMap<ResourceType, int> ObstaclePrices;
  OrderedMap<int, int> PortalsData;  // gems collected in each portal
  std::vector<ResourceVeinSaveData> OpenedResourceVeins;
  int ActiveAreaIndex = 0;
  std::vector<::WayPointData> WayPointData;
  int CaveLastBlowingLine = 0, CaveGroundStartLine = 0;

  void Fields(FieldVisitor& field);
};

// A level in progress.
struct SavedLevelData {
  ::BoardPos BoardPos;
  MatchBoardSaveData BoardData;
  OrderedMap<int, CellSaveData> Cells;
  OrderedMap<ItemType, int> InGameInventoryItems;
  OrderedMap<int, std::string> RunesInUI;  // by slot: a picture's name or "empty"
  ChipSequence Sequence;
  int Jumps = 0;  // that count for the bonus goal
  int Level = 0;

  SavedLevelData();  // with 0 of each resource
  void Fields(FieldVisitor& field);
};

// The contents of a level's map.
struct MatchLevelInfo {
  int ResourseVeinsCount = 0;
  int RocksCount = 0;
  int GroundTilesCount = 0;
  bool IsGoldChest = false;
  int TreasureChestsCount = 0;
  int CratesAndDirts = 0;
  ::LevelType LevelType = ::LevelType::Normal;
  ScoresData Scores;
  int LevelNumber = 0;
  int FewestMoves = 0;

  void Fields(FieldVisitor& field);
};

// One level of the player's progress
struct MapPointData {
  std::string Id;  // the level number
  int Stars = 0;
  int State = 0;  // 1: open, above: completed
  bool Badge = false;
  bool AnimationShowed = false;
  int MaxPoints = 0;
  std::vector<int> DepletedResourceVeins;
  std::vector<int> OpenedTreasureChests;
  std::vector<int> DestroyedRocks;

  void Fields(FieldVisitor& field);
};

// One day of the daily rewards
struct DailyReward {
  enum State { Locked = -1, Claimable, Claimed };

  int DayNum = 0;
  DailyRewardType RewardType1{}, RewardType2{}, RewardType3{};
  int Amount1 = 0, Amount2 = 0, Amount3 = 0;
  int Collected = Claimable;

  void Fields(FieldVisitor& field);
};

struct DailyQuest {
  DailyQuestType QuestType{};
  int RequiredAmount = 0, CurrentAmount = 0;
  DailyReward Reward;
  bool IsCompleted = false;
  std::int64_t ValidToTicks = 0;
  bool IsSeasonal = false;
  bool EventsSended = false;

  void Count(DailyQuestType what, int amount);  // never beyond what is required
  void Count(ResourceType collected, int amount);

  void Fields(FieldVisitor& field);
};

struct TributeItem {
  std::string Name;  // of an item or of a group
  int Amount = 0;

  void Fields(FieldVisitor& field);
};

// The items that the village asks for, and the building that they unlock
struct TributeElement {
  std::string UpgradeName;  // "empty" in a player's record: the catalogue's next one is due
  ::UpgradeName Name{};
  std::vector<TributeItem> RequiredItems;
  int Reward = 0;

  void Fields(FieldVisitor& field);
};

struct QuestRequiredItem {
  ::ItemType ItemType{};  // `None`: `ItemName` names a group
  std::string ItemName;
  int Amount = 0;

  void Fields(FieldVisitor& field);
};

struct Quest {
  std::string QuestId;
  std::string Name;
  std::string Giver;
  std::vector<QuestRequiredItem> RequiredItems;
  ItemType RewardItem{};
  int RewardAmount = 0;
  std::string Description;
  ::QuestType QuestType{};
  std::string DialogName;

  void Fields(FieldVisitor& field);
};

struct MedallionSavingDataParameters {
  std::string medallionID;
  bool unlocked = false;

  void Fields(FieldVisitor& field);
};

struct MedallionSavingData {
  std::string medallionSetName;
  std::string nextMedallionID;
  std::vector<MedallionSavingDataParameters> medallionSavingParameters;

  void Fields(FieldVisitor& field);
};

using Profiles = OrderedMap<std::string, std::shared_ptr<UserData>>;

// Everything that is saved.
struct StandaloneSavedData {
  Profiles Users;
  OrderedMap<int, MatchLevelInfo> LevelsInfo;
  std::string CurrentUser;
  float UserSelectionNormX = 0, UserSelectionNormY = 0;
  int ApplicationVersion = 0, StructureVersion = 0;
  std::int64_t SaveTimeStamp = 0;  // universal time: devices in other time zones read it too
  int SaveID = 0;
  std::string FacebookID;

  StandaloneSavedData();  // stamped with the current time
  void Fields(FieldVisitor& field);
};
