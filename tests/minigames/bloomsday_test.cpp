#include <algorithm>

#include "minigames/arcade/bloomsday/bloomsday_minigame.h"
#include "tests/minigames/table_game_test.h"

namespace minigames {
namespace {

using enum BloomsdayPlot::Content;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// Rows from the top. Digits are flowers, "s" is a seedling of kind 0 and "#" a crate.
BloomsdayRules BedOf(const std::vector<std::string>& rows) {
  Grid<BloomsdayPlot> bed(6, 6);
  for (const BoardPos at : bed.Places()) {
    const char sign = rows[static_cast<std::size_t>(5 - at.y)][static_cast<std::size_t>(at.x)];
    if (sign == 's') bed[at] = {Seedling, 0};
    if (sign == '#') bed[at] = {Crate, 0, true};
    if (sign >= '0' && sign <= '4') bed[at] = {Flower, sign - '0'};
  }
  return {bed, 0};
}

std::vector<BoardPos> PlotsWith(const BloomsdayRules& rules, BloomsdayPlot::Content content) {
  std::vector<BoardPos> plots = rules.Bed().Places();
  std::erase_if(plots, [&](BoardPos at) { return rules.Bed()[at].content != content; });
  return plots;
}

BoardPos AnyFreePlot(const BloomsdayRules& rules, Random& random) {
  const std::vector<BoardPos> plots = rules.Bed().RandomPlaces(36, random);
  return *std::ranges::find_if(plots, [&](BoardPos at) { return rules.CanPlant(at); });
}

TEST(Bloomsday, AMatchReachesOverGapsAndBreaksTheCratesBesideIt) {
  BloomsdayRules rules = BedOf({"..0#..",  //
                                "...#..",  //
                                ".0....",  //
                                "01..s.",  //
                                "..#...",  //
                                "......"});
  const BloomsdayRules::Planting planting = rules.Plant({2, 2});
  EXPECT_THAT(planting.matched,
              UnorderedElementsAre(BoardPos{2, 2}, BoardPos{0, 2}, BoardPos{2, 5}));
  EXPECT_THAT(planting.brokenCrates, UnorderedElementsAre(BoardPos{2, 1}, BoardPos{3, 5}));
  EXPECT_FALSE((rules.Bed()[{2, 1}].hasDirt));

  Random random;
  rules.Grow(random);
  EXPECT_THAT(PlotsWith(rules, Flower),
              UnorderedElementsAre(BoardPos{1, 2}, BoardPos{1, 3}, BoardPos{4, 2}));
  EXPECT_EQ(PlotsWith(rules, Seedling).size(), 2u);
}

TEST(Bloomsday, SeedlingsAndCratesDontCountAndAMissBringsMoreFlowers) {
  BloomsdayRules rules = BedOf({"..#...", "......", "......", "0.s.s.", "......", "......"});
  const BloomsdayRules::Planting planting = rules.Plant({2, 2});
  EXPECT_THAT(planting.matched, IsEmpty());
  EXPECT_TRUE(planting.replacedSeedling);

  Random random;
  rules.Grow(random);
  EXPECT_EQ(PlotsWith(rules, Flower).size(), 3u + 2u);
  EXPECT_EQ(PlotsWith(rules, Seedling).size(), 2u);
}

TEST(Bloomsday, RandomGamesEndAndCratesComeOnlyAfterAMissAndNeverTwiceRunning) {
  Random random;
  int crates = 0;
  for (int game = 0; game < 1000; ++game) {
    BloomsdayRules rules(random);
    rules.Grow(random);
    ASSERT_EQ(PlotsWith(rules, Flower).size(), 10u);
    bool crateCame = false;
    for (int move = 0; rules.TestNextMovePosibility(); ++move) {
      ASSERT_LT(move, 500);
      const bool mayCome = rules.Plant(AnyFreePlot(rules, random)).matched.empty() && !crateCame;
      const std::size_t before = PlotsWith(rules, Crate).size();
      rules.Grow(random);
      crateCame = PlotsWith(rules, Crate).size() > before;
      ASSERT_TRUE(mayCome || !crateCame);
      crates += crateCame;
    }
  }
  EXPECT_GT(crates, 300);
}

using BloomsdayWindow = TableGameTest<BloomsdayMinigame>;

TEST_F(BloomsdayWindow, OnlyAShortTapPlantsAndAFullBedClosesTheWindow) {
  OpenFromDebugList("Bloomsday");
  EXPECT_EQ(FindShown("ButtonSkip"), nullptr);
  Random random;
  const auto freePlace = [&] { return BloomsdayMinigame::PlaceOf(AnyFreePlot(Rules(), random)); };
  const auto flowers = [] { return PlotsWith(Rules(), Flower).size(); };

  const Vec2 place = freePlace();
  Drag(place, place + Vec2{30, 0});
  Drag(place, place, 0.5f);
  EXPECT_EQ(flowers(), 10u);
  Drag(place, place + Vec2{4, 3});  // no finger is quite still
  EXPECT_NE(flowers(), 10u);

  // Growth that was due in the old game must not happen in the new one.
  TouchNamed(engine, "ButtonReset");
  Advance(1.5f);
  EXPECT_EQ(flowers(), 10u);
  EXPECT_EQ(PlotsWith(Rules(), Seedling).size(), 2u);

  for (int move = 0; move < 100 && IsOpen() && Rules().TestNextMovePosibility(); ++move) {
    TapAt(freePlace());
    Advance(1);
  }
  EXPECT_TRUE(AdvanceUntil([] { return !IsOpen(); }, 2));
}

}  // namespace
}  // namespace minigames
