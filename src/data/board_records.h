#pragma once

#include <string>
#include <vector>

#include "data/game_enums.h"
#include "engine/files/fields.h"
#include "engine/files/named_fields.h"

// Records that the board shares with a saved level in progress. Their field lists are the save
// format: keep names and order.

// A position on a level's map: columns count to the right, rows downward.
struct BoardPos {
  int x = 0, y = 0;

  static const BoardPos Zero;
  bool operator==(const BoardPos&) const = default;
  BoardPos operator+(BoardPos o) const { return {x + o.x, y + o.y}; }
  BoardPos operator-(BoardPos o) const { return {x - o.x, y - o.y}; }
  BoardPos operator*(int factor) const { return {x * factor, y * factor}; }
  BoardPos operator/(int divisor) const { return {x / divisor, y / divisor}; }
  float DistanceTo(BoardPos to) const { return (ToVec2() - to.ToVec2()).Length(); }
  Vec2 ToVec2() const { return {static_cast<float>(x), static_cast<float>(y)}; }
  std::string ToString() const;  // "(3, 4)"

  void Fields(FieldVisitor& field) { FIELDS(x, y); }
};
inline constexpr BoardPos BoardPos::Zero{};
template <>
struct std::hash<BoardPos> {
  std::size_t operator()(BoardPos at) const {
    return static_cast<std::size_t>(at.x) * 23 + static_cast<std::size_t>(at.y) + 8993;
  }
};

enum class LevelType { Normal, Challenge, Cave };

// What occupies a cell
enum class CellType {
  CT_Empty,
  CT_Normal,
  CT_Obstacle,
  CT_ResourceVein,
  CT_TreasureChest,
  CT_Border,
  CT_Embelishment,
  CT_DrawTileAboveCell,
  CT_Rune,
  CT_Crate,
};

// The ground or blocker on a cell. 0 and 1 are plain floor, 2 to 4 are cleared by a match, 5 to 7
// are blockers.
enum class TileType {
  TT_None = -1,
  TT_Normal_1,
  TT_Normal_2,
  TT_Ground,
  TT_Grass,
  TT_Sand,
  TT_Crate,
  TT_Dirt,
  TT_TopDirt,
  TT_LevelTile,
  TT_ItemRock,
};

// Stars of a level and the points needed for them.
struct ScoresData {
  int Stars = 0, StarPoints = 0;
  std::vector<int> StarPointsNeeded;  // for one, two and three stars

  ScoresData() = default;
  explicit ScoresData(int scores);  // points for three stars; 0 means 2000

  void Fields(FieldVisitor& field) { FIELDS(Stars, StarPoints, StarPointsNeeded); }
};

// The goals of a level or of one of its areas, and how far the player has come.
struct BadgeStatistic {
  int TrasureChestsTotal = 0, TrasureChestsOpened = 0;
  int ResourceVeinsTotal = 0, ResourceVeinsDepleted = 0;
  int ClearedCrates = 0, TotalCrates = 0;
  int ClearedDirt = 0, TotalDirt = 0;
  int ClearedGrass = 0, TotalGrass = 0;
  int ClearedSand = 0, TotalSand = 0;
  int ClearedLevelTiles = 0, TotalLevelTiles = 0;
  int TotalItems = 0, CollectedItems = 0;
  int ItemsInStonesTotal = 0, ItemsInStonesCollected = 0;
  int GroundTilesTotal = 0, GroundTilesCollected = 0;
  bool Badge = false, TriggeredBadge = false, TriggeredLevelTilesCleared = false;
  int RuneCount = 0;
  int MapExplored = 0;  // percent
  bool BonusGoal = false;
  int resourseColected = 0;

  void InitData() { *this = {}; }
  bool ContainsLevelTile() const { return ClearedLevelTiles < TotalLevelTiles; }
  void CheckBadge();  // the badge is earned when every goal is complete

  void Fields(FieldVisitor& field);
};

// How complete a level is, from 0 to 100.
float GetBadgePoints(const BadgeStatistic& goals, int levelNumber);

// A region of cells that opens as a whole. Area 0 is open from the start.
struct FieldAreaData {
  int Index = 0;
  BoardPos Center;
  BoardPos BoundRectTL{200, 200};  // empty until the first cell is added
  BoardPos BoundRectRB;
  ::BadgeStatistic BadgeStatistic;
  bool PlayedLevelTilesClearedSound = false, PlayedBoardClearedSound = false;
  int PortalGems = 0;
  bool Active = false;  // only in the hidden area: it was found

  void CalcCenter() { Center = BoundRectTL + (BoundRectRB - BoundRectTL) / 2; }

  void Fields(FieldVisitor& field);
};

// Timed bonuses: doubled resources, and frozen time and moves.
struct DoubleResouceTimer {
  bool isPowerUpRefillTimer = false;
  float timeLeft = 0;
  ResourceType resourceType = ResourceType::Gold;
  bool timeFreezed = false;
  bool WindowShowed = false;
  float timeAndMovesFreezeTimeLeft = 0;
  bool timeAndMovesFreezed = false;

  void Fields(FieldVisitor& field);
};

// A point of the path that guides the player over the map.
struct WayPointData {
  enum class WayPointType { None = -1, Node = 1, Obstacle, OB_item, Rune };

  int id = 0;
  WayPointType pointType = WayPointType::None;
  BoardPos PointPos;
  int Order = 0;
  int Area = -1;
  std::vector<int> Connections;
  std::vector<std::string> ConnectionsString;
  bool PopUpClicked = false;
  BoardPos OBItem;

  void Fields(FieldVisitor& field);
};
