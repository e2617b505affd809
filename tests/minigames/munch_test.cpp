/*
 * Tests a table game in which neighbouring pairs of food are served to match an order, first
 * through its rules, chain and score alone and then through its window. TableOf() builds a table
 * from rows of text and RowOf() writes one back, so that expected tables can be read as strings.
 * The window tests ask the rules for the next pair, play it by touch, and compare the pictures on
 * the table with the rules after each serving. Serving takes time, so they wait before they look
 * or play again.
 */
#include <algorithm>

#include "engine/files/resources.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"
#include "minigames/arcade/munch/roviv_arazi_minigame.h"
#include "tests/minigames/table_game_test.h"

namespace minigames {
namespace {

using testing::AllOf;
using testing::AnyOf;
using testing::ElementsAre;
using testing::Ge;
using testing::Le;

// Digits are foods. The order is 0 and 1, and the only napkin is at `napkin`.
MunchRules TableOf(const std::vector<std::string>& rows, BoardPos napkin) {
  Grid<int> foods(5, 6);
  for (const BoardPos at : foods.Places()) {
    // Rows are read from the top, so `y` picks the string and `x` the sign in it.
    const char sign = rows[static_cast<std::size_t>(at.y)][static_cast<std::size_t>(at.x)];
    foods[at] = sign == '.' ? MunchRules::kNoFood : sign - '0';
  }
  Grid<bool> napkins(5, 6);
  // An empty BoardPos, as in the next test, puts the napkin at {0, 0}.
  napkins[napkin] = true;
  return {foods, napkins, {0, 1}};
}

// An empty cell becomes a dot, as in the input of TableOf(), so holes show up in a comparison.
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
  // The kinds may come in either order: this pair is a 1 and then a 0, one above the other.
  EXPECT_TRUE(rules.CanServe({0, 1}, {0, 0}));
  EXPECT_FALSE(rules.CanServe({2, 0}, {3, 0})) << "the same food twice";
  EXPECT_FALSE(rules.CanServe({3, 0}, {2, 1})) << "diagonal";
  // A cell off the table is a plain refusal.
  EXPECT_FALSE(rules.CanServe({0, 0}, {-1, 0}));
}

TEST(Munch, EmptiedRowsGoAndThoseAboveDropWithTheirHoles) {
  // Serving the 0 and the 1 empties rows 2 and 3. Rows 0 and 1 drop by two into their places with
  // the holes kept, row 4 stays, and two new full rows come in at the top.
  MunchRules rules = TableOf({"2.2.2", ".22..", "0....", "1....", "...2.", "22222"}, {1, 1});
  Random random;
  const MunchRules::Serving serving = rules.Serve({0, 2}, {0, 3}, random);
  EXPECT_THAT(serving.removedRows, ElementsAre(2, 3));
  EXPECT_THAT(RowOf(rules, 0) + RowOf(rules, 1), testing::MatchesRegex("[012]{10}"));
  EXPECT_EQ(RowOf(rules, 2) + RowOf(rules, 3) + RowOf(rules, 4), "2.2.2.22.....2.");
  // Just 2s are left on the table once the pair is gone, so the new order can ask for nothing
  // else.
  EXPECT_THAT(rules.CurrentOrder(), ElementsAre(2, 2)) << "drawn before the new rows came";
  // The napkin stays in its cell while the foods above and below it change.
  EXPECT_TRUE((rules.Napkins()[{1, 1}]));
  EXPECT_FALSE(serving.napkinsRefreshed);
}

TEST(Munch, TheLastNapkinBringsALargerSet) {
  MunchRules rules = TableOf({"01222", "2....", "2....", "2....", "2....", "2...."}, {1, 0});
  Random random;
  const MunchRules::Serving serving = rules.Serve({0, 0}, {1, 0}, random);
  EXPECT_EQ(serving.napkinsCleared, 1);
  EXPECT_TRUE(serving.napkinsRefreshed);
  // A new game begins with 10 napkins, so the second set is one larger.
  EXPECT_EQ(CountNapkins(rules), 11);
}

TEST(Munch, AChainHoldsWhileEachPairTouchesTheOneBefore) {
  MunchChain chain;
  EXPECT_TRUE(chain.Add({0, 0}, {1, 0}));
  EXPECT_TRUE(chain.Add({0, 2}, {0, 1}));
  EXPECT_EQ(chain.Pairs(), 2);
  EXPECT_FALSE(chain.Add({2, 0}, {3, 0})) << "touches only the first";
  // The broken chain does not fall to nothing: the pair that broke it becomes the first of a new
  // one.
  EXPECT_EQ(chain.Pairs(), 1);
}

TEST(Munch, RandomRunsBeginWithAMoveKeepEveryRowAndEnd) {
  Random random;
  for (int run = 0; run < 10000; ++run) ASSERT_TRUE(MunchRules(random).FindPair());
  for (int run = 0; run < 1000; ++run) {
    MunchRules rules(random);
    ASSERT_EQ(CountNapkins(rules), 10);
    for (int move = 0; const auto pair = rules.FindPair(); ++move) {
      // Guards against a run that never ends; the loop itself stops only when no pair is left.
      ASSERT_LT(move, 2000);
      rules.Serve(pair->first, pair->second, random);
      for (int y = 0; y < 6; ++y) ASSERT_NE(RowOf(rules, y), ".....");
    }
  }
}

TEST(Munch, TargetsRiseAndEachPaysWhatItShowed) {
  using enum DailyRewardType;
  Random random;
  int passedUnseen = 0;
  for (int run = 0; run < 200; ++run) {
    MunchScore score(random);
    ASSERT_THAT(score.Target(), AllOf(Ge(6), Le(10)));
    ASSERT_THAT(score.NextReward().type, AnyOf(DRT_Gold, DRT_Wood, DRT_Stone));
    while (score.RewardLevel() < 7) {
      const int target = score.Target(), level = score.RewardLevel();
      const Reward shown = score.NextReward();
      // Stops one point short of the target, which must pay nothing. The next point must pay
      // exactly the reward that was on show: with a target of 8 and a score of 0 that is 7 points
      // and then 1.
      ASSERT_FALSE(score.Add(target - score.Score() - 1, random));
      ASSERT_EQ(score.Add(1, random), shown);
      const bool isResource = shown.type >= DRT_Gold && shown.type <= DRT_Stone;
      // Resources pay 50 for each level, so 150 at level 3, and everything else pays a single
      // piece.
      ASSERT_EQ(shown.amount, isResource ? 50 * level : 1);
      ASSERT_TRUE(shown.type != DRT_Gem || level >= 4);

      int least = 0, most = 0;
      // One reward can raise the level by several steps, and the target then grows by the sum of
      // them. From level 2 to 4 that is between 10 + 11 = 21 and 17 + 18 = 35.
      for (int step = level; step < score.RewardLevel(); ++step)
        least += 8 + step, most += 15 + step;
      ASSERT_THAT(score.Target() - target, AllOf(Ge(least), Le(most)));
      passedUnseen += score.RewardLevel() - level - 1;
    }
  }
  // The expected count is 100 + 66 = 166 skipped levels in 200 runs, so 136 to 196 pass.
  EXPECT_NEAR(passedUnseen, 200 / 2 + 200 / 3, 30) << "the gems of the second and third target";
}

class MunchWindow : public TableGameTest<RovivAraziMinigame> {
 protected:
  // Gives two places in the field's units. value() throws when no pair is left, so ask only while
  // a move remains.
  static std::pair<Vec2, Vec2> NextPair() {
    const auto [a, b] = Rules().FindPair().value();
    return {RovivAraziMinigame::PlaceOf(a), RovivAraziMinigame::PlaceOf(b)};
  }
  static int Score() { return Board().Score().Score(); }
  // Rebuilds the table from the pictures alone, so that a drawing that lags behind the rules is
  // noticed. A cell without a known picture stays a dot.
  static std::string FoodsOnTheTable() {
    Grid<char> seen(5, 6, '.');
    for (const auto& food : Board().Field().Child("Foods")->Children()) {
      // Cells are 94 units apart and the field's y grows upwards while rows count downwards. A way
      // of {188, -94} is flipped to {188, 94} and gives the cell {2, 1}.
      const Vec2 way = food->Position() - RovivAraziMinigame::PlaceOf({0, 0});
      for (const char kind : {'0', '1', '2'}) {
        const SpriteRef picture = Resources().GetSprite(std::string("art/munch/food_") + kind);
        if (food->Get<Image>()->GetSprite() == picture)
          seen[Rounded(way * Vec2{1, -1} / 94)] = kind;
      }
    }
    std::string text;
    for (const BoardPos at : seen.Places()) text += seen[at];
    return text;
  }
  static bool IsAnyFoodRinged() {
    const auto& plates = Board().Field().Child("Plates")->Children();
    return std::ranges::any_of(plates, [](const auto& plate) {
      const Vec2 way = plate->Position() - RovivAraziMinigame::PlaceOf({0, 0});
      return Rules().HasFood(Rounded(way * Vec2{1, -1} / 94)) &&
             ShownColor(*plate->Child("ChainSelection/Selection")).a > 0.5f;
    });
  }
  void PlayToTheEnd() {
    while (Rules().FindPair()) {
      const auto [a, b] = NextPair();
      const int before = Score();
      Drag(a, b);
      ASSERT_GT(Score(), before);
      // Lets the serving and the fall of the rows finish; earlier the pictures would not match the
      // rules yet.
      Advance(0.55f);
      std::string foods;
      for (int y = 0; y < 6; ++y) foods += RowOf(Rules(), y);
      ASSERT_EQ(FoodsOnTheTable(), foods);
      ASSERT_FALSE(IsAnyFoodRinged()) << "only served plates have a ring";
    }
    FeedKey("Escape");  // must not give up the rewards
    Advance(3);
  }
};

TEST_F(MunchWindow, ARunIsPlayedByTapsAndDragsAndPaysOnce) {
  SkipLessons();
  Player().Tutorials = Player().ShowAds = Player().ShowBonusOffers = false;
  Player().SetDialogShowed("RovivArazi.Dialogue");
  Player().reviewRequestWindowShowed = true;
  Visit(25);
  Tap("RovivAraziMinigameButton");
  // Seeded before the game starts, so the run deals and draws the same each time.
  GameRandom().Seed(1);
  Tap("RoslynWindow/ButtonPlay");
  LetItOpen();
  EXPECT_GT(Player().RovivAraziResetTicks, 0);

  const auto [a, b] = NextPair();
  // The first round cancels by tapping the same food again, the second by tapping beside the
  // table. The last two taps select `b` and let it go, leaving nothing selected.
  for (const Vec2 between : {a, Vec2{-450, 0}}) {  // each cancels the selection
    TapAt(a), TapAt(between), TapAt(b), TapAt(b);
    EXPECT_EQ(Score(), 0);
  }
  TapAt(a), TapAt(b);
  EXPECT_EQ(Score(), 2);
  // The rules already know the next pair although the first is still being served on screen, so
  // this drag is a valid move that comes too early.
  const auto [c, d] = NextPair();
  Drag(c, d);
  EXPECT_EQ(Score(), 2) << "while the first pair is served";
  Advance(0.5f);

  const auto owned = [] {
    return Player().GetItemsCount(ItemType::Gold) + Player().GetItemsCount(ItemType::Wood) +
           Player().GetItemsCount(ItemType::Stone);
  };
  const auto before = owned();
  PlayToTheEnd();
  int won = 0;
  // Resources are paid in amounts of 50 and more and other rewards one at a time, so this limit
  // picks out what `owned` counts.
  for (const Reward& reward : Board().Collected()) won += reward.amount >= 50 ? reward.amount : 0;
  EXPECT_GE(won, 50);
  Tap("ButtonGetReward");
  Advance(2);
  EXPECT_EQ(owned(), before + won);
  EXPECT_FALSE(IsOpen());

  // The extra game starts from nothing, and no offer follows it.
  Player().Gem = 5;
  Tap("SpendGems");
  LetItOpen();
  EXPECT_EQ(Score(), 0);
  EXPECT_LE(Board().Score().Target(), 10);
  PlayToTheEnd();
  TouchNamed(engine, "ButtonGetReward");
  Advance(2);
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(FindShown("SpendGems"), nullptr);
}

}  // namespace
}  // namespace minigames
