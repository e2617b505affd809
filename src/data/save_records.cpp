#include "data/save_records.h"

#include <algorithm>
#include <array>

#include "data/user_data.h"
#include "engine/files/named_fields.h"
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
  FIELDS(CellType, Obstacleid, AreaIndex, ChipType, Chain, Ice, TileType, HiddenItem,
         UnderBlockerTileType, HighlightedCells, BoardPos);
  field("SV", static_cast<CellFlags&>(*this));
  field("HighLightsCount", HighLightsCount);
}

void ResourceVeinSaveData::Fields(FieldVisitor& field) {
  FIELDS(Id, Capacity);
}

void MatchBoardSaveData::Fields(FieldVisitor& field) {
  FIELDS(BoardPosition, CollectedResources, StartResources, Scores, ExtraMoveCount, MoveCount,
         MovesUsed, ActiveArea, GoldTreasureChestKeysAvailable, SilverTreasureChestKeysAvailable,
         BadgeStatistic, OpenedTreasureChests, OpenedObstacles, ObstaclePrices, PortalsData,
         OpenedResourceVeins, AreaData, ActiveAreaIndex, Vazur3, Match4, Match5, Match6, Match7,
         FewestMoves, Timer, ButtonResurrect, ButtonWatchAd, visibleCellsOnMap,
         doubleResouceTimerData, WayPointData, ValidTiles, MandatoryItems, UsedPowerupsHistory,
         CaveLastBlowingLine, CaveGroundStartLine, InfiniteMoves, OutOfMovesSurveyShowed,
         OutOfMovesCount, SuperSaleInfiniteMoves, GainedResources);
}

SavedLevelData::SavedLevelData() {
  for (ResourceType type : {ResourceType::Wood, ResourceType::Stone, ResourceType::Gold,
                            ResourceType::Shield, ResourceType::Powerup}) {
    BoardData.CollectedResources[type] = 0;
  }
}

void SavedLevelData::Fields(FieldVisitor& field) {
  FIELDS(BoardPos, BoardData, Cells, InGameInventoryItems, RunesInUI, Jumps, Level);
  Sequence.Fields(field);
}

void MatchLevelInfo::Fields(FieldVisitor& field) {
  FIELDS(ResourseVeinsCount, RocksCount, GroundTilesCount, IsGoldChest, TreasureChestsCount,
         CratesAndDirts, LevelType, Scores, LevelNumber, FewestMoves);
}

void MapPointData::Fields(FieldVisitor& field) {
  FIELDS(Id, Stars, State, Badge, AnimationShowed, MaxPoints, DepletedResourceVeins,
         OpenedTreasureChests, DestroyedRocks);
}

void DailyReward::Fields(FieldVisitor& field) {
  FIELDS(DayNum, RewardType1, RewardType2, RewardType3, Amount1, Amount2, Amount3, Collected);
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
  FIELDS(QuestType, RequiredAmount, CurrentAmount, Reward, IsCompleted, ValidToTicks, IsSeasonal,
         EventsSended);
}

void TributeItem::Fields(FieldVisitor& field) {
  FIELDS(Name, Amount);
}

void TributeElement::Fields(FieldVisitor& field) {
  FIELDS(UpgradeName, Name, RequiredItems, Reward);
}

void QuestRequiredItem::Fields(FieldVisitor& field) {
  FIELDS(ItemType, ItemName, Amount);
}

void Quest::Fields(FieldVisitor& field) {
  FIELDS(QuestId, Name, Giver, RequiredItems, RewardItem, RewardAmount, Description, QuestType,
         DialogName);
}

void MedallionSavingDataParameters::Fields(FieldVisitor& field) {
  FIELDS(medallionID, unlocked);
}

void MedallionSavingData::Fields(FieldVisitor& field) {
  FIELDS(medallionSetName, nextMedallionID, medallionSavingParameters);
}

StandaloneSavedData::StandaloneSavedData() : SaveTimeStamp(UniversalTicks()) {}

void StandaloneSavedData::Fields(FieldVisitor& field) {
  FIELDS(Users, LevelsInfo, CurrentUser, UserSelectionNormX, UserSelectionNormY, ApplicationVersion,
         StructureVersion, SaveTimeStamp, SaveID, FacebookID);
}
