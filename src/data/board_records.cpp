#include "data/board_records.h"

#include <fmt/format.h>

std::string BoardPos::ToString() const {
  return fmt::format("({}, {})", x, y);
}

ScoresData::ScoresData(int scores) {
  const int most = scores > 0 ? scores : 2000;
  StarPointsNeeded = {most / 1000 * 650 + most % 1000 * 65 / 1000 * 10,
                      most / 1000 * 800 + most % 1000 * 8 / 100 * 10, most};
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
  field("TrasureChestsTotal", TrasureChestsTotal);
  field("TrasureChestsOpened", TrasureChestsOpened);
  field("ResourceVeinsTotal", ResourceVeinsTotal);
  field("ResourceVeinsDepleted", ResourceVeinsDepleted);
  field("ClearedCrates", ClearedCrates);
  field("TotalCrates", TotalCrates);
  field("ClearedDirt", ClearedDirt);
  field("TotalDirt", TotalDirt);
  field("ClearedGrass", ClearedGrass);
  field("TotalGrass", TotalGrass);
  field("ClearedSand", ClearedSand);
  field("TotalSand", TotalSand);
  field("ClearedLevelTiles", ClearedLevelTiles);
  field("TotalLevelTiles", TotalLevelTiles);
  field("TotalItems", TotalItems);
  field("CollectedItems", CollectedItems);
  field("ItemsInStonesTotal", ItemsInStonesTotal);
  field("ItemsInStonesCollected", ItemsInStonesCollected);
  field("GroundTilesTotal", GroundTilesTotal);
  field("GroundTilesCollected", GroundTilesCollected);
  field("Badge", Badge);
  field("TriggeredBadge", TriggeredBadge);
  field("TriggeredLevelTilesCleared", TriggeredLevelTilesCleared);
  field("RuneCount", RuneCount);
  field("MapExplored", MapExplored);
  field("BonusGoal", BonusGoal);
  field("resourseColected", resourseColected);
}

void FieldAreaData::Fields(FieldVisitor& field) {
  field("Index", Index);
  field("Center", Center);
  field("BoundRectTL", BoundRectTL);
  field("BoundRectRB", BoundRectRB);
  field("BadgeStatistic", BadgeStatistic);
  field("PlayedLevelTilesClearedSound", PlayedLevelTilesClearedSound);
  field("PlayedBoardClearedSound", PlayedBoardClearedSound);
  field("PortalGems", PortalGems);
  field("Active", Active);
}

void DoubleResouceTimer::Fields(FieldVisitor& field) {
  field("isPowerUpRefillTimer", isPowerUpRefillTimer);
  field("timeLeft", timeLeft);
  field("resourceType", resourceType);
  field("timeFreezed", timeFreezed);
  field("WindowShowed", WindowShowed);
  field("timeAndMovesFreezeTimeLeft", timeAndMovesFreezeTimeLeft);
  field("timeAndMovesFreezed", timeAndMovesFreezed);
}

void WayPointData::Fields(FieldVisitor& field) {
  field("id", id);
  field("pointType", pointType);
  field("PointPos", PointPos);
  field("Order", Order);
  field("Area", Area);
  field("Connections", Connections);
  field("ConnectionsString", ConnectionsString);
  field("PopUpClicked", PopUpClicked);
  field("OBItem", OBItem);
}
