/*
 * Holds the one shared catalogue and answers questions about it: which items form a group, which
 * enum value a name means, and which sales apply. Catalogue() creates the instance on first use,
 * without loading it. The static group lookups read that instance, so they find nothing until its
 * ItemGroups are loaded. The choice of sales also depends on the clock and on the current player.
 */
#include "data/game_data.h"

#include <algorithm>

#include "data/player_settings.h"
#include "engine/files/named_fields.h"
#include "engine/machine/platform.h"

GameData& Catalogue() {
  static GameData catalogue;
  return catalogue;
}

void CollectibleItemsData::AddItem(const CollectibleItemData& item) {
  // Expects each item type once per load: a second call would replace the record but append to the
  // lists again.
  ItemsData[item.ItemType] = item;
  if (item.InSilverTreasureChests) ItemsInSilverTreasureChest.push_back(item.ItemType);
  if (item.InGoldTreasureChests) ItemsInGoldTreasureChest.push_back(item.ItemType);
  if (item.InGroundTiles) ItemsInGroundTiles.push_back(item.ItemType);
  if (item.InRocks) ItemsInRocks.push_back(item.ItemType);
  if (item.InCrates) ItemsInCrates.push_back(item.ItemType);
}

const std::vector<ItemType>& GameData::GetItemsByGroup(ItemGroup group) {
  // Static, because the function returns a reference that must outlive the call.
  static const std::vector<ItemType> none;
  const auto* members = Catalogue().ItemGroups.Find(group);
  return members ? *members : none;
}

ItemGroup GameData::GetGroupByType(ItemType item) {
  for (const auto& [group, members] : Catalogue().ItemGroups) {
    // Runes are passed over here, and for an item in several other groups the first group in the
    // map's order wins.
    if (group != ItemGroup::ChronicleRune && std::ranges::count(members, item) > 0) return group;
  }
  return ItemGroup::None;
}

ItemType GameData::GetInventoryItemFromString(std::string_view name) {
  return EnumFromAnyCase<ItemType>(name);
}
ItemGroup GameData::GetInventoryGroupFromString(std::string_view name) {
  return EnumFromAnyCase<ItemGroup>(name);
}
UpgradeName GameData::GetUpgradeFromString(std::string_view name) {
  return EnumFromAnyCase<UpgradeName>(name);
}
std::string GameData::GetStringFromInventoryItem(ItemType item) {
  return std::string(NameOf(item));
}

bool GameData::IsItemInstaCharger(ItemType item) {
  // Depends on the order of the enum: every value between these two counts as a charger.
  return item >= ItemType::Insta_bomb && item <= ItemType::Insta_tornado;
}

bool GameData::IsTreasurePack(ShopItemType item) {
  return item >= ShopItemType::ApprenticeTreasurePack && item <= ShopItemType::ChampionTreasurePack;
}

std::vector<TimedSaleItem> GameData::GetActiveTimedSales(int additionalHourse) const {
  // The extra hours shift the moment that is tested: 24 gives the sales that will be running a day
  // from now, not those that start within the day.
  const std::int64_t moment = UniversalTicks() + additionalHourse * 3600 * kTicksPerSecond;
  std::vector<TimedSaleItem> active;
  std::ranges::copy_if(TimedSaleItems, std::back_inserter(active), [&](const TimedSaleItem& sale) {
    return sale.StartTimestamp < moment && moment < sale.EndTimestamp;
  });
  return active;
}

std::string GameData::GetSaleItemId() {
  // ShowAds is tested first, so a player without ads gets this id whatever purchase_made says.
  if (!Player().ShowAds) return "TimedSalesLevel030BigSpender";
  return Player().purchase_made ? "TimedSalesLevel020SmallSpender" : "TimedSalesLevel010NoSpender";
}

TimedSaleItem GameData::GetItemForSuperSale() const {
  const auto found = std::ranges::find(SuperSaleItems, GetSaleItemId(), &SuperSaleItem::Id);
  if (found == SuperSaleItems.end()) return {};
  // Copies only the TimedSaleItem part, so the Id is dropped. Both times become -1, as this sale
  // has no period.
  TimedSaleItem sale = *found;
  sale.StartTimestamp = sale.EndTimestamp = -1;
  return sale;
}

void CatalogueLists::Fields(FieldVisitor& field) {
  field("HelpPages", XMLhelpPagesData);
  FIELDS(CharactersNames, ItemGroups, SuperSaleItems, TutorialsNeverRecorded);
}

void TimedSaleItem::Fields(FieldVisitor& field) {
  FIELDS(ShopItemType, MarketItemName, CostNew, StartTimestamp, EndTimestamp, Gem, Wood, Stone,
         Gold, RefillPowerup, RefillTimer);
}

void SuperSaleItem::Fields(FieldVisitor& field) {
  field("Id", Id);
  TimedSaleItem::Fields(field);
}
