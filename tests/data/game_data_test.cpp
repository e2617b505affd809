/*
 * Checks the game's content and the loader that reads it. The first three tests walk through the
 * catalogue that PlayerTest loads once per process, looking for counts that changed and for names
 * that lead nowhere. Tests that need broken or made-up entries fill GameData or MapData objects of
 * their own, so the shared catalogue stays as it was loaded. The log is part of the result too,
 * because the loader reports a bad entry there.
 */
#include "data/game_data.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <set>

#include "tests/data/player_fixture.h"

using GameDataTest = PlayerTest;

// Content files are complete if everything that the game looks up exists.
TEST_F(GameDataTest, TheContentIsComplete) {
  const GameData& data = Catalogue();
  for (int level = 1; level <= Consts::LEVELS_COUNT; ++level) {
    EXPECT_NE(data.XMLmapData.BackgroundOf(level), "") << level;
  }
  EXPECT_EQ(data.XMLshopItemsData.size(), 12u);
  EXPECT_EQ(data.XMLPowerUpData.size(), 7u);
  EXPECT_EQ(data.SuperSaleItems.size(), 3u);
  for (const SuperSaleItem& sale : data.SuperSaleItems) {
    EXPECT_TRUE(data.XMLshopItemsData.Contains(sale.ShopItemType)) << sale.Id;
  }
  EXPECT_EQ(data.XMLfakePointsData.size(), 112u);
  EXPECT_EQ(data.XMLfakePointsData[0].Percentages.size(), 5u);
  EXPECT_EQ(data.XMLhelpPagesData.size(), 7u);
  EXPECT_EQ(data.CharactersNames.size(), 11u);
  for (const char* path :
       {"chip_get_1", "chip_get_2", "chip_get_3", "ChipGlowingMove1", "ChipGlowingMove2",
        "ItemMoveOutOfInventory", "JumpFillCollect", "PotCollect"}) {
    const auto* points = data.XMLSplineData.Find(path);
    ASSERT_TRUE(points) << path;
    EXPECT_EQ(points->front(), (Vec2{0, 0})) << path;
    EXPECT_EQ(points->back(), (Vec2{1, 0})) << path;
  }
  // Items are looked up by enum number here. The 56 numbers end just before ItemType::map, which
  // is 95.
  for (int item = 39; item <= 94; ++item) {
    EXPECT_TRUE(data.XMLItemsData.ItemsData.Contains(static_cast<ItemType>(item))) << item;
  }
  EXPECT_FALSE(data.XMLItemsData.ItemsInRocks.empty());
  EXPECT_FALSE(data.XMLItemsData.ItemsInSilverTreasureChest.empty());
}

TEST_F(GameDataTest, EveryBuildingHasItsTributeAndBonus) {
  const GameData& data = Catalogue();
  const auto isDrawn = [](const std::string& picture) {
    return std::filesystem::exists(CONTENT_FOLDER "/" + picture + ".svg");
  };
  // Sets drop duplicates, so the 30 expected at the end counts different values: 30 buildings of
  // which two share a bonus would give only 29 bonuses.
  std::set<UpgradeName> buildings, tributes;
  std::set<UpgradeBonus> bonuses;
  for (const UpgradeItem& item : data.UpgradesData.UpgradeItems) {
    buildings.insert(item.Type);
    bonuses.insert(item.BonusType);
    EXPECT_EQ(item.Price.size(), 3u);
    EXPECT_TRUE(isDrawn(item.Icon)) << item.Icon;
    EXPECT_TRUE(isDrawn(data.BonusesData.GetBonus(item.BonusType).Icon)) << item.Name;
    EXPECT_EQ(data.BonusesData.GetBonus(item.BonusType).Type, item.BonusType);
    // The log is emptied here, so that the check below sees only what this one bonus causes; a
    // single logged line fails it.
    log.clear();
    Player().ReceiveBonusForUpgrade(item);
    EXPECT_EQ(log, "");
  }
  for (const TributeElement& tribute : data.TributesData.TributeItems) {
    tributes.insert(tribute.Name);
    EXPECT_EQ(NameOf(tribute.Name), tribute.UpgradeName);
    for (const TributeItem& item : tribute.RequiredItems) {
      // A tribute may ask for one item or for a whole group, so a name is wrong only if both
      // lookups give None.
      EXPECT_TRUE(GameData::GetInventoryItemFromString(item.Name) != ItemType::None ||
                  GameData::GetInventoryGroupFromString(item.Name) != ItemGroup::None)
          << item.Name;
    }
  }
  EXPECT_EQ(buildings.size(), 30u);
  EXPECT_EQ(tributes.size(), 30u);
  EXPECT_EQ(bonuses.size(), 30u);
  EXPECT_EQ(data.TributesData.TributeItems[0].Name, UpgradeName::Stove);
  EXPECT_TRUE(data.TributesData.TributeItems[3].RequiredItems.empty());
  EXPECT_FALSE(data.TributesData.TributeItems[4].RequiredItems.empty());
}

TEST_F(GameDataTest, QuestsCanBeOfferedAndMet) {
  const QuestsSO& quests = Catalogue().QuestsData;
  EXPECT_EQ(quests.Quests.front().Name, "QUESTS.TitleText_1");
  for (const Quest& quest : quests.Quests) {
    EXPECT_EQ(quest.QuestId, quest.Name);
    EXPECT_NE(EnumFromName<QuestGiver>(quest.Giver), static_cast<QuestGiver>(-1)) << quest.Giver;
    ASSERT_FALSE(quest.RequiredItems.empty()) << quest.Name;
    EXPECT_GT(quest.RewardAmount, 0);
  }
  EXPECT_EQ(quests.GetGuest("CHRISTMASQUESTS.TitleText_1").RequiredItems[0].ItemType,
            ItemType::special_item_candy_cane);
  for (int slot = 0; slot < QuestsSO::kRandomSlots; ++slot) {
    const Quest quest = quests.GenerateRandomGuest(slot, GameRandom());
    EXPECT_NE(quest.Name.find("RandomQuest"), std::string::npos);
    EXPECT_FALSE(quest.RequiredItems.empty());
  }
}

TEST_F(GameDataTest, ABrokenEntryIsLoggedWithItsLineAndLeftOut) {
  GameData data;
  data.LoadFile("Data/Shop/shopitemsdata", R"(<items>
    <item id="BagOfGems" cost="0.99" gem="15" stone="0" wood="0" gold="0" refillpowerup="0"
          refilltimer="0" bestdeal="no"/>
    <item id="BagOfStones" cost="1" gem="many"/>
  </items>)");
  EXPECT_EQ(data.XMLshopItemsData.size(), 1u);
  EXPECT_TRUE(data.XMLshopItemsData[ShopItemType::BagOfGems].BestDeal);
  EXPECT_TRUE(HasLogged("Data/Shop/shopitemsdata line 4: 'gem'")) << log;

  data.LoadFile("Data/PowerUps", "<powerups>\n<powerup></powerups>");
  EXPECT_TRUE(HasLogged("Data/PowerUps line 2:")) << log;
}

TEST_F(GameDataTest, FindsItemsInAnyCase) {
  EXPECT_EQ(GameData::GetInventoryItemFromString("SWORD"), ItemType::sword);
  EXPECT_EQ(GameData::GetInventoryItemFromString(""), ItemType::None);
  EXPECT_EQ(GameData::GetStringFromInventoryItem(ItemType::special_item_pumpkin),
            "special_item_pumpkin");
  EXPECT_EQ(GameData::GetGroupByType(ItemType::bow), ItemGroup::weapons);
  EXPECT_EQ(GameData::GetGroupByType(ItemType::CronicleRune3), ItemGroup::None);
  EXPECT_EQ(static_cast<int>(ItemType::map), 95);
  EXPECT_EQ(static_cast<int>(ShopItemType::ChampionTreasurePack), 23);
}

TEST_F(GameDataTest, OffersTheCurrentSales) {
  GameData data;
  TimedSaleItem sale;
  sale.StartTimestamp = now;
  sale.EndTimestamp = now + 2 * kHour;
  data.TimedSaleItems = {sale};
  // The results fit hours added to the clock: 0 and 2 land on the start and the end of the sale,
  // which both count as outside, and 1 lies between them.
  EXPECT_EQ(data.GetActiveTimedSales(0).size(), 0u);
  EXPECT_EQ(data.GetActiveTimedSales(1).size(), 1u);
  EXPECT_EQ(data.GetActiveTimedSales(2).size(), 0u);

  SuperSaleItem offer;
  offer.Id = "TimedSalesLevel030BigSpender";
  offer.Gold = 5;
  data.SuperSaleItems = {offer};
  // While ShowAds is still on, the offer is held back and an item with no gold comes back instead.
  EXPECT_EQ(data.GetItemForSuperSale().Gold, 0);
  Player().ShowAds = false;
  EXPECT_EQ(data.GetItemForSuperSale().Gold, 5);
}

TEST_F(GameDataTest, AMapKnowsWhatFollowsEachPoint) {
  MapData map;
  for (const auto& [id, previous] : {std::pair("A", ""), {"B", "A"}, {"C", "A"}}) {
    MapItemData item;
    item.Id = id;
    item.PrevId = previous;
    map.AddItemData(item);
  }
  map.PrepareConnections();
  // The second call has to change nothing. If it added to the lists, A would be followed by B, C,
  // B, C.
  map.PrepareConnections();
  using Followers = OrderedMap<std::string, std::vector<std::string>>;
  // A's empty PrevId makes no entry of its own, while B and C get empty lists although nothing
  // follows them.
  EXPECT_EQ(map.Connections, (Followers{{"A", {"B", "C"}}, {"B", {}}, {"C", {}}}));
}
