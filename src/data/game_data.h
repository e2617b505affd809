#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/consts.h"
#include "data/game_enums.h"
#include "data/map_records.h"
#include "data/quests.h"
#include "data/village_upgrades.h"
#include "engine/basics/ordered_map.h"

struct ShopItemData {
  ShopItemType Id{};
  int Gem = 0;
  float Cost = 0, ReducedPrice = 0;  // in the store's currency
  std::string ReducedMarketItem;
  bool BestDeal = false, RemoveAds = false, MostPopular = false;
  int Wood = 0, Stone = 0, Gold = 0;
  int RefillPowerup = 0, RefillTimer = 0;
};

// The result of a purchase in the store
struct PurchaseVariables {
  ShopItemData shopItemData;
  bool success = false;
};

struct PowerUpData {
  PowerUpType Type{};
  bool AttachIconToCursor = false;
  int GemsCosts = 0;  // to fill its meter
  int Capacity = 0;   // pieces that fill it
  bool RunWithoutClick = false;
};

struct Speech {
  std::string text, bubbleSize, add, speaker, side, portrait;
  int place = 0;
  std::string quest, reward;
};
struct DialogsData {
  std::string Name;
  int BackId = 0;
  bool CanSkip = true;
  std::vector<Speech> Speeches;
};

// Where an item may be hidden.
struct CollectibleItemData {
  ::ItemType ItemType{};
  bool InSilverTreasureChests = false, InGoldTreasureChests = false;
  bool InGroundTiles = false, InRocks = false, InCrates = false;
};
struct CollectibleItemsData {
  OrderedMap<ItemType, CollectibleItemData> ItemsData;
  std::vector<ItemType> ItemsInSilverTreasureChest, ItemsInGoldTreasureChest;
  std::vector<ItemType> ItemsInGroundTiles, ItemsInRocks, ItemsInCrates;

  void AddItem(const CollectibleItemData& item);
};

// The item that opens a kind of obstacle, and the sound when it opens.
struct ObstacleKindData {
  std::string ItemName, UnlockSound;
};

// Points of the made-up rivals on one level, in percent of the points for three stars.
struct FakePointsData {
  int Top = 0;
  std::vector<float> Percentages;

  void Fields(FieldVisitor& field) {
    field("Top", Top);
    field("Percentages", Percentages);
  }
};

struct BadgeStage {
  int needed = 0, reward = 0;  // badges, gems
};

// A sale and its period; the super sale has none.
struct TimedSaleItem {
  ::ShopItemType ShopItemType{};
  std::string MarketItemName;
  float CostNew = 0;
  std::int64_t StartTimestamp = 0, EndTimestamp = 0;  // universal time
  int Gem = 0, Wood = 0, Stone = 0, Gold = 0;
  int RefillPowerup = 0, RefillTimer = 0;

  void Fields(FieldVisitor& field);
};
struct SuperSaleItem : TimedSaleItem {
  std::string Id;  // who gets it: see GameData::GetSaleItemId

  void Fields(FieldVisitor& field);
};

struct RedeemItem {
  std::string Code;
  int Amount = 0, Ads = 0;
  std::string Item;
};

// Short lists that belong to no feature of their own
struct CatalogueLists {
  std::vector<std::string> XMLhelpPagesData;
  std::vector<std::string> CharactersNames;
  OrderedMap<ItemGroup, std::vector<ItemType>> ItemGroups;
  std::vector<SuperSaleItem> SuperSaleItems;        // until remote values replace them
  std::vector<std::string> TutorialsNeverRecorded;  // they show again whenever they are due

  void Fields(FieldVisitor& field);
};

// The game's data, apart from the player's progress. Read once; remote values may change prices
// and sales later.
struct GameData : CatalogueLists {
  using ItemType = ::ItemType;
  using ItemGroup = ::ItemGroup;
  using PowerUpType = ::PowerUpType;
  using ShopItemType = ::ShopItemType;
  using DailyRewardType = ::DailyRewardType;
  using UpgradeName = ::UpgradeName;
  using UpgradeBonus = ::UpgradeBonus;
  using TimedSaleItem = ::TimedSaleItem;
  using SuperSaleItem = ::SuperSaleItem;
  using RedeemItem = ::RedeemItem;

  MapData XMLmapData;
  CollectibleItemsData XMLItemsData;
  OrderedMap<std::string, ObstacleKindData> XMLObstaclesData;  // by type
  OrderedMap<std::string, std::vector<Vec2>> XMLSplineData;
  OrderedMap<PowerUpType, PowerUpData> XMLPowerUpData;
  OrderedMap<ShopItemType, ShopItemData> XMLshopItemsData, FlashSaleData;
  OrderedMap<std::string, DialogsData> XMLdialogsData;
  std::vector<BadgeStage> XMLbadgesData;
  std::vector<FakePointsData> XMLfakePointsData;  // by level number - 1
  // Unused yet: for content that describes a world map and buildings picture by picture
  OrderedMap<std::string, UpgradeItemData> XMLupgradeItemsData;
  OrderedMap<int, MapBoatData> XMLboatsData;

  QuestsSO QuestsData;
  VillageUpgradesSO UpgradesData;
  BonusesSO BonusesData;
  TributeSO TributesData;

  int LevelFilesCount = Consts::LEVELS_COUNT;  // released levels

  // Remote values
  Vec2 GemsInChest{2, 10};  // minimum and maximum
  struct {
    float Minutes = 6, Moves = 120, Gems = 15;
  } ResurrectCost;
  int SkipMiniGamePrice = 5;
  int FreezePowerupTime = 5;        // minutes
  int FreeSpinTimerLength = 21600;  // seconds
  int MidLevelAdRewardsCount = 1;
  // Surveys are off by default: they start at a level that nobody reaches.
  int SurveyRewardStartLvl = 9999;
  int SurveyRewardFrequency1st = 0, SurveyRewardFrequency2nd = 0;
  int SurveyGemsRewardStartLvl = 9999;
  int SurveyGemsRewardFrequency1st = 0, SurveyGemsRewardFrequency2nd = 0;
  int SurveyOutOfMovesStartLvl = 9999;
  int SurveyOutOfMovesFrequency1st = 0, SurveyOutOfMovesFrequency2nd = 0;
  std::vector<RedeemItem> RedeemData;
  std::vector<TimedSaleItem> TimedSaleItems;

  // Missing or broken entries are logged and left out.
  void Load();
  void LoadFile(std::string_view file, const std::string& xml);

  static const std::vector<ItemType>& GetItemsByGroup(ItemGroup group);
  static ItemGroup GetGroupByType(ItemType item);  // `None` for runes
  // Names in any case; `None` (-1) for unknown ones.
  static ItemType GetInventoryItemFromString(std::string_view name);
  static ItemGroup GetInventoryGroupFromString(std::string_view name);
  static UpgradeName GetUpgradeFromString(std::string_view name);
  static std::string GetStringFromInventoryItem(ItemType item);
  static bool IsItemInstaCharger(ItemType item);
  static bool IsTreasurePack(ShopItemType item);

  std::vector<TimedSaleItem> GetActiveTimedSales(int additionalHourse) const;
  TimedSaleItem GetItemForSuperSale() const;  // empty if the player gets none
  static std::string GetSaleItemId();         // by how much the player has spent
};

GameData& Catalogue();
