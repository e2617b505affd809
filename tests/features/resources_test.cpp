#include <array>

#include "tests/features/feature_fixture.h"

namespace {

LevelText Field() {
  LevelText level;
  level.Ground("Main", {"________", "________", "________"});
  return level;
}

// Changes the first chips of the upper row to one colour and takes them.
void MatchChips(FeatureBoard& level, ResourceType resource, int count, bool blasted = false) {
  CellList cells;
  for (int x = 0; x < count; ++x) {
    Cell& cell = level.At(x, 0);
    level.board.SetChip(cell, static_cast<int>(resource) + 1);
    cell.DestroyedWithBombOrPowerup = blasted ? Cell::BombBlast : Cell::NoBlast;
    cells.push_back(&cell);
  }
  level.Match(cells);
}

}  // namespace

TEST(Resources, ComeFromMatchesAndBlasts) {
  struct Case {
    int chips;
    bool blasted;
    int upgrade;
    bool doubled;
    float expected;
    std::size_t effects;
  };
  constexpr std::array<Case, 6> kCases = {{{3, false, 0, false, 1, 3},
                                           {6, false, 0, false, 4, 6},
                                           {4, true, 0, false, 4, 0},
                                           {3, false, 2, false, 3, 3},
                                           {3, false, 2, true, 6, 3},
                                           {2, false, 2, false, 0, 2}}};
  for (const Case& test : kCases) {
    FeatureBoard level(Field());
    level.player.ChipUpgrades[static_cast<int>(ResourceType::Wood)] = test.upgrade;
    level.Data().doubleResouceTimerData.isPowerUpRefillTimer = test.doubled;
    level.Data().doubleResouceTimerData.resourceType = ResourceType::Wood;
    HeardEvents effects(EventManager::OnShowAddResourceEffect);
    MatchChips(level, ResourceType::Wood, test.chips, test.blasted);
    EXPECT_EQ(level.Collected(ResourceType::Wood), test.expected) << test.chips;
    EXPECT_EQ(effects.calls.size(), test.effects);
  }
}

TEST(Resources, ShieldsBecomeCommendations) {
  FeatureBoard level(Field());
  level.player.SavedActiveLevelData.BoardData.CollectedResources[ResourceType::Shield] = 498;
  MatchChips(level, ResourceType::Shield, 5);
  EXPECT_EQ(level.player.RoyalCommendation, 1);
  EXPECT_EQ(level.Collected(ResourceType::Shield), 1);
}

TEST(Resources, PowerFillsTheMetersOfUnlockedPowerUps) {
  Catalogue().XMLPowerUpData[PowerUpType::Bomb].Capacity = 10;
  Catalogue().XMLPowerUpData[PowerUpType::Wind].Capacity = 10;
  FeatureBoard level(Field());
  level.player.PowerUpsState = {{PowerUpType::Bomb, 1}, {PowerUpType::Wind, 0}};
  MatchChips(level, ResourceType::Powerup, 4);
  EXPECT_FLOAT_EQ(level.player.PowerUpMeter[PowerUpType::Bomb], 0.2f);
  EXPECT_EQ(level.player.PowerUpMeter.Get(PowerUpType::Wind), 0);
  level.player.PowerUpMeter[PowerUpType::Bomb] = 0.95f;
  MatchChips(level, ResourceType::Powerup, 4);
  EXPECT_EQ(level.player.PowerUpMeter[PowerUpType::Bomb], 1);
}

// ---- Veins

namespace {

// A vein of wood, with floor above and below it
LevelText VeinLevel() {
  LevelText level;
  level.Ground("Main", {"________", "________", "________", "________", "________", "________"});
  level.Layer("Resource veins",
              {"........", ".Vvvvvv.", ".vvvvvv.", ".vvvvvv.", ".vvvvvv.", "........"},
              {{'V', {{"veintype", "rt_wood"}}}, {'v', {}}});
  return level;
}

CellList Above(FeatureBoard& level) {
  CellList cells{&level.At(0, 0), &level.At(1, 0), &level.At(2, 0), &level.At(3, 0)};
  for (Cell* cell : cells) level.board.SetChip(*cell, MatchConsts::SCT_Bomb);
  return cells;
}

}  // namespace

TEST(Veins, AreMinedByMatchesBesideTheRock) {
  FeatureBoard level(VeinLevel());
  const ResourceVein& vein = level.Data().ResourceVeinsData.at(0);
  EXPECT_EQ(vein.Type, ResourceType::Wood);
  HeardEvents paid(EventManager::OnResourceVeinGiveResource);
  level.Match(Above(level));  // the first cell only touches a corner of the rock
  EXPECT_EQ(vein.Capacity, MatchConsts::ResourceVeinCapacity - 9);
  EXPECT_EQ(level.Collected(ResourceType::Wood), 0);
  level.Seconds(0.5f);
  EXPECT_EQ(level.Collected(ResourceType::Wood), 9);

  level.Data().doubleResouceTimerData = {.isPowerUpRefillTimer = true,
                                         .resourceType = ResourceType::Wood};
  level.Match({&level.At(3, 0)});
  level.Seconds(0.5f);
  EXPECT_EQ(paid.calls.back().Get<int>("amount"), 6);
  EXPECT_EQ(level.Collected(ResourceType::Wood), 15);
}

TEST(Veins, AreUsedUpOnceAndNothingIsLostInASave) {
  FeatureBoard level(VeinLevel());
  ResourceVein& vein = level.Data().ResourceVeinsData.at(0);
  vein.Capacity = 5;
  HeardEvents depleted(EventManager::OnResourceVeinDepleted);
  level.Match(Above(level));
  EXPECT_EQ(level.Goals().ResourceVeinsDepleted, 0);
  level.board.SaveCurrentLevel();  // before the wood has arrived
  EXPECT_EQ(level.Collected(ResourceType::Wood), 5);
  EXPECT_EQ(level.Goals().ResourceVeinsDepleted, 1);
  level.Match(Above(level));
  level.Seconds(3);
  EXPECT_EQ(level.Collected(ResourceType::Wood), 5);
  EXPECT_EQ(depleted.calls.size(), 1u);

  level.player.IsLevelSaved = true;
  FeatureBoard again(VeinLevel(), 7, level.player);
  EXPECT_TRUE(again.Data().ResourceVeinsData.at(0).IsEmpty());
  EXPECT_TRUE(again.At(2, 2).IsOpened);
  EXPECT_EQ(again.Goals().ResourceVeinsDepleted, 1);
}
