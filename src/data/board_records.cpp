#include "data/board_records.h"

#include <fmt/format.h>

#include "engine/files/named_fields.h"

std::string BoardPos::ToString() const {
  return fmt::format("({}, {})", x, y);
}

ScoresData::ScoresData(int scores) {
  const int most = scores > 0 ? scores : 2000;
  // In single precision: the first star of 3000 points takes 1940, not 1950.
  const auto share = [most](float part) {
    return static_cast<int>(static_cast<float>(most) * part / 10) * 10;
  };
  StarPointsNeeded = {share(0.65f), share(0.8f), most};
}

void BadgeStatistic::CheckBadge() {
  const bool isComplete =
      TrasureChestsOpened >= TrasureChestsTotal && ClearedLevelTiles >= TotalLevelTiles &&
      ResourceVeinsDepleted >= ResourceVeinsTotal && ItemsInStonesCollected >= ItemsInStonesTotal &&
      ClearedCrates >= TotalCrates && GroundTilesCollected >= GroundTilesTotal;
  if (isComplete != Badge) TriggeredBadge = true;
  Badge = isComplete;
}

float GetBadgePoints(const BadgeStatistic& goals, int levelNumber) {
  constexpr int kVeinCapacity = 50, kFirstLevelWithBonus = 4;
  constexpr float kChestPoints = 8, kBonusPoints = 3;

  float sum = static_cast<float>(goals.MapExplored) / 100;
  int parts = 1;  // the explored map counts on every level
  const auto add = [&](int done, int total) {
    if (total < 1) return;
    sum += static_cast<float>(done) / static_cast<float>(total);
    ++parts;
  };
  add(goals.ClearedCrates, goals.TotalCrates);
  add(goals.GroundTilesCollected, goals.GroundTilesTotal);
  add(goals.ItemsInStonesCollected, goals.ItemsInStonesTotal);
  add(goals.resourseColected, kVeinCapacity * goals.ResourceVeinsTotal);

  float base = 100, points = 0;
  if (goals.TrasureChestsTotal >= 1) {
    base -= kChestPoints;
    points += kChestPoints * static_cast<float>(goals.TrasureChestsOpened) /
              static_cast<float>(goals.TrasureChestsTotal);
  }
  if (levelNumber >= kFirstLevelWithBonus) {
    base -= kBonusPoints;
    if (goals.BonusGoal) points += kBonusPoints;
  }
  return points + base / static_cast<float>(parts) * sum;
}

void BadgeStatistic::Fields(FieldVisitor& field) {
  FIELDS(TrasureChestsTotal, TrasureChestsOpened, ResourceVeinsTotal, ResourceVeinsDepleted,
         ClearedCrates, TotalCrates, ClearedDirt, TotalDirt, ClearedGrass, TotalGrass, ClearedSand,
         TotalSand, ClearedLevelTiles, TotalLevelTiles, TotalItems, CollectedItems,
         ItemsInStonesTotal, ItemsInStonesCollected, GroundTilesTotal, GroundTilesCollected, Badge,
         TriggeredBadge, TriggeredLevelTilesCleared, RuneCount, MapExplored, BonusGoal,
         resourseColected);
}

void FieldAreaData::Fields(FieldVisitor& field) {
  FIELDS(Index, Center, BoundRectTL, BoundRectRB, BadgeStatistic, PlayedLevelTilesClearedSound,
         PlayedBoardClearedSound, PortalGems, Active);
}

void DoubleResouceTimer::Fields(FieldVisitor& field) {
  FIELDS(isPowerUpRefillTimer, timeLeft, resourceType, timeFreezed, WindowShowed,
         timeAndMovesFreezeTimeLeft, timeAndMovesFreezed);
}

void WayPointData::Fields(FieldVisitor& field) {
  FIELDS(id, pointType, PointPos, Order, Area, Connections, ConnectionsString, PopUpClicked,
         OBItem);
}
