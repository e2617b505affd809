#include <gmock/gmock.h>

#include <set>

#include "app/events/event_manager.h"
#include "data/remote_tuning.h"
#include "shop/sales/sales.h"
#include "tests/data/player_fixture.h"
#include "tests/village/test_campaign.h"
#include "village/mill/resources_conversion_mechanics.h"
#include "village/scene/village_camera.h"
#include "village/scene/village_navigation.h"
#include "village/tributes/tribute_rules.h"
#include "village/upgrades/upgrade_rules.h"
#include "village/village_tips.h"

using testing::ElementsAre;
using testing::IsEmpty;
using Mill = ResourcesConversionMechanics;

namespace {

using Amounts = std::array<int, 3>;  // gold, wood, stone

class VillageRules : public PlayerTest {
 protected:
  VillageRules() {
    UseTestCampaign();
    Catalogue().UpgradesData.UpdatePrice("stove", 10, 10, 10);
    StartTributeTrack();
  }

  static void Own(Amounts amounts) {
    for (std::size_t i = 0; i < 3; ++i) Player().Resources[ResourceType(i)] = float(amounts[i]);
  }
  static Amounts Owned() {
    return {Player().GetItemsCount("Gold"), Player().GetItemsCount("Wood"),
            Player().GetItemsCount("Stone")};
  }
  void Select(Amounts amounts) {
    mill.InitResources();
    for (std::size_t i = 0; i < 3; ++i) mill.RecalculateValues(ResourceType(i), amounts[i]);
  }
  Amounts Selected() const {
    Amounts amounts;
    for (std::size_t i = 0; i < 3; ++i) {
      amounts[i] = mill.Selection(ResourceType(i)).CurrentCalculatedAmount;
    }
    return amounts;
  }

  Random random{5};
  Mill mill;
};

// ---- Buildings

TEST_F(VillageRules, ABuildingIsBoughtWholeOnceAndOnlyWhenItCanBePaid) {
  Own({10, 9, 10});
  EXPECT_FALSE(BuyUpgrade(UpgradeName::Stove));
  EXPECT_EQ(Owned(), (Amounts{10, 9, 10}));
  Own({9000, 9000, 9000});
  EXPECT_FALSE(BuyUpgrade(UpgradeName::House1)) << "still locked";
  EXPECT_FALSE(BuyUpgrade(UpgradeName::None));

  Own({10, 10, 10});
  EXPECT_TRUE(BuyUpgrade(UpgradeName::Stove));
  EXPECT_EQ(Owned(), (Amounts{0, 0, 0}));
  EXPECT_EQ(Player().PowerUpsState[PowerUpType::Bomb], 0);

  Own({10, 10, 10});
  EXPECT_FALSE(BuyUpgrade(UpgradeName::Stove));
  EXPECT_EQ(Owned(), (Amounts{10, 10, 10}));
}

TEST_F(VillageRules, NobodyIsTooPoorForTheStoveWhateverItCosts) {
  Catalogue().UpgradesData.UpdatePrice("stove", 5, 10, 25);
  Own({0, 12, 0});
  Player().Resources[ResourceType::Gold] = 3.7f;
  TopUpForStove();
  EXPECT_FLOAT_EQ(Player().Resources[ResourceType::Gold], 10.7f);
  EXPECT_EQ(Owned(), (Amounts{10, 12, 25}));
}

// ---- Tributes

TEST_F(VillageRules, ATributeTakesItsItemsAndOpensItsBuildingAfterTheNextWin) {
  EXPECT_EQ(Player().UpgradesProgress.size(), 4u);
  Player().CurrentLevelNumber = 4;
  Player().AddItem(ItemType::CronicleRune1, 3);
  EXPECT_FALSE(SendTribute(random));
  Player().AddItem(ItemType::CronicleRune2, 2);
  Player().CurrentQuests = {"QUESTS.TitleText_9"};
  EXPECT_FALSE(SendTribute(random)) << "a wheel is broken";
  EXPECT_EQ(Player().GetItemsCount("ChronicleRune"), 5);

  Player().CurrentQuests.clear();
  ASSERT_TRUE(SendTribute(random));
  EXPECT_EQ(Player().GetItemsCount("ChronicleRune"), 1);
  StartTributeTrack();
  EXPECT_EQ(Player().TributesCount, 5);
  CollectDueTribute();
  EXPECT_FALSE(SendTribute(random)) << "the wagon is away";

  Settings().CheckNewUpgrade();
  EXPECT_EQ(ProgressOf(UpgradeName::House1), -1);
  ++Player().CurrentLevelNumber;
  Settings().CheckNewUpgrade();
  EXPECT_EQ(ProgressOf(UpgradeName::House1), 0);
}

TEST_F(VillageRules, AfterTheLastBuildingEachTributePaysItsGemsOnce) {
  Player().TributesCount = 29;
  std::set<std::string> asked;
  for (int sent = 0; sent < 4; ++sent) {
    const TributeElement due = Settings().DueTribute();
    EXPECT_TRUE(asked.insert(ToJsonText(due)).second) << "the same tribute again";
    ++Player().CurrentLevelNumber;
    CollectDueTribute();
    EXPECT_TRUE(SendTribute(random));
    EXPECT_EQ(std::exchange(Player().RandomTributeGemsReward, 0), due.Reward) << sent;
    EXPECT_EQ(due.Reward > 0, sent > 0) << "the first one opens the last building";
  }
}

TEST_F(VillageRules, MadeUpTributesStayInBoundsAndDoNotRepeatThemselves) {
  EXPECT_EQ(RewardOf({{"", 6}, {"", 1}, {"", 1}, {"", 1}}), 3);
  EXPECT_EQ(RewardOf({{"", 12}, {"", 20}}), 12);
  std::set<int> runes, lines, amounts;
  TributeElement previous = GenerateRandomTribute(nullptr, random);
  for (int i = 0; i < 200; ++i) {
    const TributeElement next = GenerateRandomTribute(&previous, random);
    std::set<std::string> taken{"journal"};
    for (const TributeItem& item : previous.RequiredItems) taken.insert(item.Name);
    runes.insert(next.RequiredItems[0].Amount);
    lines.insert(int(next.RequiredItems.size()));
    for (const TributeItem& item : std::span(next.RequiredItems).subspan(1)) {
      EXPECT_TRUE(taken.insert(item.Name).second) << item.Name;
      amounts.insert(item.Amount);
    }
    previous = next;

    std::set<std::string> first;
    for (const TributeItem& item : GenerateRandomTribute(nullptr, random).RequiredItems) {
      EXPECT_TRUE(first.insert(item.Name).second) << "asks twice for " << item.Name;
    }
  }
  EXPECT_THAT(runes, ElementsAre(6, 7, 8, 9, 10, 11, 12));
  EXPECT_THAT(lines, ElementsAre(4, 5, 6));
  EXPECT_THAT(amounts, ElementsAre(1, 2, 3, 4));
}

// ---- The mill

TEST_F(VillageRules, TheMillsStreakGrowsOnlyWithAConversionEveryDay) {
  const struct {
    std::int64_t span;
    int converted, day, stillConverted;
  } cases[] = {{24 * kHour, 1000, 3, 1000},
               {24 * kHour + 1, 1000, 4, 0},
               {48 * kHour, 1000, 1, 0},
               {30 * kHour, 0, 1, 0}};
  for (const auto& each : cases) {
    Player().conversionDay = 3;
    Player().AlreadyExchangedResources = each.converted;
    Player().lastLoginDateTicksForConversion = now - each.span;
    Mill::InitDailyConversionRatio();
    EXPECT_EQ(Player().conversionDay, each.day) << each.span;
    EXPECT_EQ(Player().AlreadyExchangedResources, each.stillConverted) << each.span;
  }
}

TEST_F(VillageRules, RaisingOneSelectionLowersTheOthersToTheDaysLimit) {
  const struct {
    int day;
    Amounts before;
    ResourceType raised;
    int to;
    Amounts after;
  } cases[] = {{1, {0, 1000, 0}, ResourceType::Gold, 1000, {1000, 0, 0}},
               {1, {300, 0, 400}, ResourceType::Wood, 600, {150, 600, 250}},
               {1, {500, 0, 500}, ResourceType::Wood, 1, {499, 1, 500}},
               {1, {500, 200, 300}, ResourceType::Wood, -1, {500, 0, 300}},
               {9, {294, 3628, 379}, ResourceType::Gold, 8581, {8581, 419, 0}},
               {12, {0, 0, 0}, ResourceType::Stone, 11000, {0, 0, 10000}}};
  Own({20000, 20000, 20000});
  for (const auto& each : cases) {
    Player().conversionDay = each.day;
    Select(each.before);
    mill.RecalculateValues(each.raised, each.to);
    EXPECT_EQ(Selected(), each.after);
  }
}

TEST_F(VillageRules, TheMillConvertsWholeThousandsAtTheDaysRate) {
  Player().conversionDay = 4;
  Player().Gem = 0;
  Own({2700, 800, 5000});
  Select({999, 0, 0});
  EXPECT_FALSE(mill.ConvertResources());

  Select({2700, 900, 0});
  EXPECT_TRUE(mill.ConvertResources());
  EXPECT_FALSE(mill.ConvertResources()) << "nothing is selected now";
  EXPECT_EQ(Player().Gem, 6);
  EXPECT_EQ(Owned(), (Amounts{0, 500, 5000}));
  EXPECT_EQ(mill.Selection(ResourceType::Stone).AvailableMaxAmount, 1000);
}

// ---- Tips

TEST_F(VillageRules, TheNextTipIsTheFirstThatIsDue) {
  const std::vector<std::string> early{"Tutorial_8", "Tutorial_51", "SM.Unlock", "Tutorial_83"};
  const struct {
    int level;
    std::vector<std::string> seen;
    VillageTip tip;
    bool tipsOn = true, isTipOnScreen = false;
  } cases[] = {
      {1, {}, VillageTip::None},
      {2, {}, VillageTip::Stove},
      {2, {"Tutorial_8"}, VillageTip::Mill},
      {2, {"Tutorial_8"}, VillageTip::None, true, true},
      {3, {}, VillageTip::SlotMachine, false},
      {7, {}, VillageTip::Shop},
      {7, {"Tutorial_47"}, VillageTip::Shop},
      {7, {"Tutorial_51"}, VillageTip::SlotMachine},
      {12, {"Tutorial_47"}, VillageTip::Shop},
      {8, {"SM.Unlock"}, VillageTip::FreeGems, false},
      {15, early, VillageTip::FreeGems},
      {16, early, VillageTip::Minigame},
      {21, {"Tutorial_51", "SM.Unlock", "Tutorial_83", "Tutorial_91"}, VillageTip::Vezuveder}};
  for (const auto& each : cases) {
    Player().CurrentLevelNumber = each.level;
    Player().TutorialsShowed = each.seen;
    Player().Tutorials = each.tipsOn;
    EXPECT_EQ(NextVillageTip(each.isTipOnScreen), each.tip) << "level " << each.level;
  }

  Player().Tutorials = true;
  Player().CurrentLevelNumber = 9;
  Player().TutorialsShowed = early;
  Player().SetTimedSaleShowed(std::string(kTutorialBag));
  EXPECT_EQ(NextVillageTip(false), VillageTip::FreeGems) << "the gift is taken";
}

// ---- The scene

TEST(VillageCamera, GoesByTheShapeOfTheScreen) {
  const std::pair<Vec2, float> cases[] = {
      {{1920, 1080}, 5.4f},   {{2400, 1080}, 5.58f}, {{1024, 768}, 7.68f}, {{2520, 1080}, 5.03f},
      {{1300, 1000}, 8.615f}, {{960, 1080}, 9},  // half of a desktop's screen
      {{3840, 1080}, 3.628f}};
  for (const auto& [screen, size] : cases) EXPECT_NEAR(VillageCameraSize(screen), size, 0.005f);
}

TEST(VillageWays, AWalkIsTheShortestNotTheOneWithFewestCorners) {
  const std::vector<WalkWay> ways{
      {{{0, 0}, {2, 9}, {4, 0}}}, {{{4, 0}, {3, 1}, {1, 1}, {0, 0}}}, {{{20, 0}, {21, 0}}}};
  EXPECT_THAT(FindWalk(ways, {0.1f, 0}, {4, 0}),
              ElementsAre(Vec2{0, 0}, Vec2{1, 1}, Vec2{3, 1}, Vec2{4, 0}));
  EXPECT_THAT(FindWalk(ways, {0, 0}, {21, 0}), IsEmpty());
}

}  // namespace
