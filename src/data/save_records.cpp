#include "data/save_records.h"

#include <algorithm>
#include <array>

#include "data/user_data.h"
#include "engine/machine/platform.h"

namespace {

constexpr std::array kCellFlags{
    &CellFlags::Visible,    &CellFlags::ContainsUnderBlockerTile, &CellFlags::Locked,
    &CellFlags::Enabled,    &CellFlags::ContainsObstacleArt,      &CellFlags::VisibleOnMiniMap,
    &CellFlags::GlowEffect,
};

}  // namespace

std::string CellFlags::Letters() const {
  std::string letters(kCellFlags.size(), 'F');
  for (std::size_t i = 0; i < kCellFlags.size(); ++i) {
    if (this->*kCellFlags[i]) letters[i] = 'T';
  }
  return letters;
}

void CellFlags::SetSV(std::string_view letters) {
  if (letters.size() != kCellFlags.size()) return;
  for (std::size_t i = 0; i < kCellFlags.size(); ++i) this->*kCellFlags[i] = letters[i] == 'T';
}

void CellSaveData::Fields(FieldVisitor& field) {
  field("CellType", CellType);
  field("Obstacleid", Obstacleid);
  field("AreaIndex", AreaIndex);
  field("ChipType", ChipType);
  field("Chain", Chain);
  field("Ice", Ice);
  field("TileType", TileType);
  field("HiddenItem", HiddenItem);
  field("UnderBlockerTileType", UnderBlockerTileType);
  field("HighlightedCells", HighlightedCells);
  field("BoardPos", BoardPos);
  field("SV", static_cast<CellFlags&>(*this));
  field("HighLightsCount", HighLightsCount);
}

void ResourceVeinSaveData::Fields(FieldVisitor& field) {
  field("Id", Id);
  field("Capacity", Capacity);
}

void MatchBoardSaveData::Fields(FieldVisitor& field) {
  field("BoardPosition", BoardPosition);
  field("CollectedResources", CollectedResources);
  field("StartResources", StartResources);
  field("Scores", Scores);
  field("ExtraMoveCount", ExtraMoveCount);
  field("MoveCount", MoveCount);
  field("MovesUsed", MovesUsed);
  field("ActiveArea", ActiveArea);
  field("GoldTreasureChestKeysAvailable", GoldTreasureChestKeysAvailable);
  field("SilverTreasureChestKeysAvailable", SilverTreasureChestKeysAvailable);
  field("BadgeStatistic", BadgeStatistic);
  field("OpenedTreasureChests", OpenedTreasureChests);
  field("OpenedObstacles", OpenedObstacles);
  field("PortalsData", PortalsData);
  field("OpenedResourceVeins", OpenedResourceVeins);
  field("AreaData", AreaData);
  field("ActiveAreaIndex", ActiveAreaIndex);
  field("Vazur3", Vazur3);
  field("Match4", Match4);
  field("Match5", Match5);
  field("Match6", Match6);
  field("Match7", Match7);
  field("FewestMoves", FewestMoves);
  field("Timer", Timer);
  field("ButtonResurrect", ButtonResurrect);
  field("ButtonWatchAd", ButtonWatchAd);
  field("visibleCellsOnMap", visibleCellsOnMap);
  field("doubleResouceTimerData", doubleResouceTimerData);
  field("WayPointData", WayPointData);
  field("ValidTiles", ValidTiles);
  field("MandatoryItems", MandatoryItems);
  field("CaveLastBlowingLine", CaveLastBlowingLine);
  field("CaveGroundStartLine", CaveGroundStartLine);
  field("InfiniteMoves", InfiniteMoves);
  field("OutOfMovesSurveyShowed", OutOfMovesSurveyShowed);
  field("OutOfMovesCount", OutOfMovesCount);
  field("SuperSaleInfiniteMoves", SuperSaleInfiniteMoves);
}

SavedLevelData::SavedLevelData() {
  for (ResourceType type : {ResourceType::Wood, ResourceType::Stone, ResourceType::Gold,
                            ResourceType::Shield, ResourceType::Powerup}) {
    BoardData.CollectedResources[type] = 0;
  }
}

void SavedLevelData::Fields(FieldVisitor& field) {
  field("BoardPos", BoardPos);
  field("BoardData", BoardData);
  field("Cells", Cells);
  field("InGameInventoryItems", InGameInventoryItems);
  field("RunesInUI", RunesInUI);
  field("Sequences", Sequences);
  field("SequencesInARow", SequencesInARow);
  field("Level", Level);
}

void MatchLevelInfo::Fields(FieldVisitor& field) {
  field("ResourseVeinsCount", ResourseVeinsCount);
  field("RocksCount", RocksCount);
  field("GroundTilesCount", GroundTilesCount);
  field("IsGoldChest", IsGoldChest);
  field("TreasureChestsCount", TreasureChestsCount);
  field("CratesAndDirts", CratesAndDirts);
  field("LevelType", LevelType);
  field("Scores", Scores);
  field("LevelNumber", LevelNumber);
  field("FewestMoves", FewestMoves);
}

void MapPointData::Fields(FieldVisitor& field) {
  field("Id", Id);
  field("Stars", Stars);
  field("State", State);
  field("Badge", Badge);
  field("AnimationShowed", AnimationShowed);
  field("MaxPoints", MaxPoints);
  field("DepletedResourceVeins", DepletedResourceVeins);
  field("OpenedTreasureChests", OpenedTreasureChests);
  field("DestroyedRocks", DestroyedRocks);
}

void DailyReward::Fields(FieldVisitor& field) {
  field("DayNum", DayNum);
  field("RewardType1", RewardType1);
  field("RewardType2", RewardType2);
  field("RewardType3", RewardType3);
  field("Amount1", Amount1);
  field("Amount2", Amount2);
  field("Amount3", Amount3);
  field("Collected", Collected);
}

void DailyQuest::Count(DailyQuestType what, int amount) {
  if (what != QuestType) return;
  const std::int64_t sum = std::int64_t{CurrentAmount} + amount;
  CurrentAmount = static_cast<int>(std::clamp<std::int64_t>(sum, 0, std::max(0, RequiredAmount)));
}

void DailyQuest::Count(ResourceType collected, int amount) {
  if (collected == ResourceType::Gold) Count(DailyQuestType::Collect_X_Gold, amount);
  if (collected == ResourceType::Wood) Count(DailyQuestType::Collect_X_Wood, amount);
  if (collected == ResourceType::Stone) Count(DailyQuestType::Collect_X_Stone, amount);
}

void DailyQuest::Fields(FieldVisitor& field) {
  field("QuestType", QuestType);
  field("RequiredAmount", RequiredAmount);
  field("CurrentAmount", CurrentAmount);
  field("Reward", Reward);
  field("IsCompleted", IsCompleted);
  field("ValidToTicks", ValidToTicks);
  field("IsSeasonal", IsSeasonal);
  field("EventsSended", EventsSended);
}

void TributeItem::Fields(FieldVisitor& field) {
  field("Name", Name);
  field("Amount", Amount);
}

void TributeElement::Fields(FieldVisitor& field) {
  field("UpgradeName", UpgradeName);
  field("Name", Name);
  field("RequiredItems", RequiredItems);
  field("Reward", Reward);
}

void QuestRequiredItem::Fields(FieldVisitor& field) {
  field("ItemType", ItemType);
  field("ItemName", ItemName);
  field("Amount", Amount);
}

void Quest::Fields(FieldVisitor& field) {
  field("QuestId", QuestId);
  field("Name", Name);
  field("Giver", Giver);
  field("RequiredItems", RequiredItems);
  field("RewardItem", RewardItem);
  field("RewardAmount", RewardAmount);
  field("Description", Description);
  field("QuestType", QuestType);
  field("DialogName", DialogName);
}

void MedallionSavingDataParameters::Fields(FieldVisitor& field) {
  field("medallionID", medallionID);
  field("unlocked", unlocked);
}

void MedallionSavingData::Fields(FieldVisitor& field) {
  field("medallionSetName", medallionSetName);
  field("nextMedallionID", nextMedallionID);
  field("medallionSavingParameters", medallionSavingParameters);
}

StandaloneSavedData::StandaloneSavedData() : SaveTimeStamp(LocalTicks()) {}

void StandaloneSavedData::Fields(FieldVisitor& field) {
  field("Users", Users);
  field("LevelsInfo", LevelsInfo);
  field("CurrentUser", CurrentUser);
  field("UserSelectionNormX", UserSelectionNormX);
  field("UserSelectionNormY", UserSelectionNormY);
  field("ApplicationVersion", ApplicationVersion);
  field("StructureVersion", StructureVersion);
  field("SaveTimeStamp", SaveTimeStamp);
  field("SaveID", SaveID);
  field("FacebookID", FacebookID);
}
