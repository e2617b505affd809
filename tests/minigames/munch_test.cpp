#include <algorithm>

#include "minigames/arcade/munch/munch_rules.h"
#include "tests/minigames/table_game_test.h"

namespace minigames {
namespace {

using testing::ElementsAre;

// Digits are foods. The order is 0 and 1, and the only napkin lies on `napkin`.
MunchRules TableOf(const std::vector<std::string>& rows, BoardPos napkin) {
  Grid<int> foods(5, 6);
  for (const BoardPos at : foods.Places()) {
    const char sign = rows[static_cast<std::size_t>(at.y)][static_cast<std::size_t>(at.x)];
    foods[at] = sign == '.' ? MunchRules::kNoFood : sign - '0';
  }
  Grid<bool> napkins(5, 6);
  napkins[napkin] = true;
  return {foods, napkins, {0, 1}};
}

std::string RowOf(const MunchRules& rules, int y) {
  std::string row;
  for (int x = 0; x < 5; ++x) {
    row += rules.HasFood({x, y}) ? std::to_string(rules.Foods()[{x, y}]) : ".";
  }
  return row;
}

std::ptrdiff_t CountNapkins(const MunchRules& rules) {
  return std::ranges::count_if(rules.Napkins().Places(),
                               [&](BoardPos at) { return rules.Napkins()[at]; });
}

TEST(Munch, OnlyNeighboursOfTheOrderedKindsAreServed) {
  const MunchRules rules = TableOf({"01002", "1.1..", "2....", "2....", "2....", "2...."}, {});
  EXPECT_TRUE(rules.CanServe({0, 0}, {1, 0}));
  EXPECT_TRUE(rules.CanServe({0, 1}, {0, 0}));
  EXPECT_FALSE(rules.CanServe({2, 0}, {3, 0})) << "twice the same";
  EXPECT_FALSE(rules.CanServe({3, 0}, {2, 1})) << "over a corner";
  EXPECT_FALSE(rules.CanServe({0, 0}, {-1, 0}));
}

TEST(Munch, EmptiedRowsGoAndThoseAboveDropWithTheirHoles) {
  MunchRules rules = TableOf({"2.2.2", ".22..", "0....", "1....", "...2.", "22222"}, {1, 1});
  Random random;
  const MunchRules::Serving serving = rules.Serve({0, 2}, {0, 3}, random);
  EXPECT_THAT(serving.removedRows, ElementsAre(2, 3));
  EXPECT_THAT(RowOf(rules, 0) + RowOf(rules, 1), testing::MatchesRegex("[012]{10}"));
  EXPECT_EQ(RowOf(rules, 2) + RowOf(rules, 3) + RowOf(rules, 4), "2.2.2.22.....2.");
  EXPECT_THAT(rules.CurrentOrder(), ElementsAre(2, 2)) << "drawn before the new rows came";
  EXPECT_TRUE((rules.Napkins()[{1, 1}]));
  EXPECT_FALSE(serving.napkinsRefreshed);
}

TEST(Munch, TheLastNapkinBringsALargerSet) {
  MunchRules rules = TableOf({"01222", "2....", "2....", "2....", "2....", "2...."}, {1, 0});
  Random random;
  const MunchRules::Serving serving = rules.Serve({0, 0}, {1, 0}, random);
  EXPECT_EQ(serving.napkinsCleared, 1);
  EXPECT_TRUE(serving.napkinsRefreshed);
  EXPECT_EQ(CountNapkins(rules), 11);
}

TEST(Munch, AChainHoldsWhileEachPairTouchesTheOneBefore) {
  MunchChain chain;
  EXPECT_TRUE(chain.Add({0, 0}, {1, 0}));
  EXPECT_TRUE(chain.Add({0, 2}, {0, 1}));
  EXPECT_EQ(chain.Pairs(), 2);
  EXPECT_FALSE(chain.Add({2, 0}, {3, 0})) << "touches only the first";
  EXPECT_EQ(chain.Pairs(), 1);
}

TEST(Munch, RandomRunsBeginWithAMoveKeepEveryRowAndEnd) {
  Random random;
  for (int run = 0; run < 10000; ++run) ASSERT_TRUE(MunchRules(random).FindPair());
  for (int run = 0; run < 1000; ++run) {
    MunchRules rules(random);
    ASSERT_EQ(CountNapkins(rules), 10);
    for (int move = 0; const auto pair = rules.FindPair(); ++move) {
      ASSERT_LT(move, 2000);
      rules.Serve(pair->first, pair->second, random);
      for (int y = 0; y < 6; ++y) ASSERT_NE(RowOf(rules, y), ".....");
    }
  }
}

}  // namespace
}  // namespace minigames
