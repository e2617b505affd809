/*
 * Tests a card game in which stacks are dragged together into poker hands of five, first through
 * the rules of its table and then through its window. Cards are known by their position in the
 * deck, so a deck that is not shuffled gives a fixed deal with ids that can be written down.
 * FindDrop() and BestJoin() choose the moves: the first finds any drop that makes progress, for
 * random games on the rules, and the second works towards good hands, for the game played by
 * touch.
 */
#include <algorithm>
#include <sstream>

#include "engine/basics/random.h"
#include "minigames/arcade/poker/pokitaire_minigame.h"
#include "tests/minigames/table_game_test.h"

namespace minigames {
namespace {

using Table = PokitaireCardManager;
using testing::ElementsAre;

std::vector<PokerCard> CardsOf(const std::string& names) {
  const std::vector<PokerCard> deck = CreateListAllCards();
  std::vector<PokerCard> cards;
  std::istringstream words(names);
  for (std::string name; words >> name;) {
    // Each name must be in the deck, since the result of the search is used at once.
    cards.push_back(*std::ranges::find(deck, name, &PokerCard::Name));
  }
  return cards;
}

struct Drop {
  Table::CardId card;
  Vec2 at;
};

// Tries each stack on every other and on every column's top, until one changes anything.
std::optional<Drop> FindDrop(const Table& table, Random& random) {
  std::vector<Drop> drops;
  for (const Table::Stack& stack : table.Stacks()) {
    for (const Table::Stack& other : table.Stacks()) {
      drops.push_back({stack.cards.front(), table.Cards()[other.cards.back()].place});
    }
    for (int column = 0; column < Table::kColumns; ++column) {
      drops.push_back({stack.cards.front(), Table::TopOf(column)});
    }
  }
  random.Shuffle(drops);
  for (const Drop& drop : drops) {
    // The drop is tried on a copy, so the real table stays as it was until the caller plays the
    // move.
    Table tried = table;
    const std::optional<Table::Move> move = tried.Drop(drop.card, drop.at);
    // A drop must turn up a card or leave fewer stacks. Without this a stack could wander between
    // columns forever and a random game might never end.
    if (move && (!move->turnedUp.empty() || tried.Stacks().size() < table.Stacks().size())) {
      return drop;
    }
  }
  return std::nullopt;
}

// Fills one stack at a time, preferably with a value that it already holds.
std::pair<Table::CardId, Table::CardId> BestJoin(const Table& table) {
  std::vector<Table::Stack> stacks = table.Stacks();
  std::ranges::stable_sort(stacks, {},
                           [](const Table::Stack& stack) { return stack.cards.size(); });
  const std::vector<Table::CardId> fullest = stacks.back().cards;
  // Removes the fullest stack from the candidates, so that it is not joined to itself.
  stacks.pop_back();
  const auto valueOf = [&](Table::CardId card) { return table.Cards()[card].face.value; };
  // Scores each stack by how many cards of the fullest one share the value of its first card. On a
  // tie the first in the list wins, which is the smallest, because the list is sorted by size.
  const Table::Stack best = std::ranges::max(stacks, {}, [&](const Table::Stack& lone) {
    return std::ranges::count(fullest, valueOf(lone.cards.front()), valueOf);
  });
  return {best.cards.front(), fullest.back()};
}

// A hand also contains lesser ones: "x2 c2 p2 b7 x7" holds pairs and three of a kind but must
// count as FullHouse. In these cases the king follows the jack directly, so 8 9 10 j k is a
// Straight, and an ace does not begin one.
TEST(Poker, AHandCountsAsTheHighestThatItIs) {
  using enum PokerHand;
  const std::pair<const char*, PokerHand> cases[] = {
      {"x2 c5 p7 b9 xq", Nothing},        {"xa c2 p3 b4 x5", Nothing},
      {"x8 c9 p10 bj xq", Nothing},       {"x2 c2 p3 b4 x6", OnePair},
      {"x2 c2 p7 b7 xq", TwoPairs},       {"x2 c2 p2 b7 xq", ThreeOfAKind},
      {"xk c9 p10 bj x8", Straight},      {"c2 c5 c7 c9 cq", Flush},
      {"x2 c2 p2 b7 x7", FullHouse},      {"x2 c2 p2 b2 x7", FourOfAKind},
      {"b9 b10 bj bk bq", StraightFlush}, {"x10 cj pk bq xa", RoyalStraight},
      {"p10 pj pk pq pa", RoyalFlush},
  };
  for (const auto& [names, hand] : cases) EXPECT_EQ(GetCombination(CardsOf(names)), hand) << names;
}

TEST(Poker, TheGameEndsWhenNoFiveCanBeMade) {
  // The game goes on while some stacks add up to exactly five: 1 + 4 in {1, 2, 4}, or 2 + 3 in {2,
  // 2, 3}. In {2, 2, 4, 4} no choice does.
  const std::pair<std::vector<std::size_t>, bool> cases[] = {
      {{1, 3, 3}, true},  {{2, 2, 4, 4}, true},  {{3, 4}, true},     {{1, 1, 3}, false},
      {{1, 2, 4}, false}, {{4, 1, 3, 4}, false}, {{2, 2, 3}, false},
  };
  for (const auto& [sizes, ends] : cases) {
    EXPECT_EQ(CheckNoMoves(sizes), ends) << testing::PrintToString(sizes);
  }
}

TEST(Poker, StacksGrowToFiveAndUncoverWhatLayBeneath) {
  Table table(CreateListAllCards());
  EXPECT_EQ(table.Cards()[22].place, (Vec2{0, 76}));
  std::vector<Table::CardId> faceUp;
  for (const Table::Stack& stack : table.Stacks()) faceUp.push_back(stack.cards.front());
  // The seven columns hold 6, 6, 6, 7, 8, 9 and 10 cards in deck order, and only the last card of
  // each lies open.
  EXPECT_THAT(faceUp, ElementsAre(5, 11, 17, 24, 32, 41, 51));
  const auto put = [&](Table::CardId card, Table::CardId on) {
    return table.Drop(card, table.Cards()[on].place);
  };

  EXPECT_FALSE(put(4, 11)) << "face down";
  EXPECT_FALSE(table.Drop(5, Table::TopOf(0))) << "its own column";
  EXPECT_THAT(put(5, 11)->turnedUp, ElementsAre(4));
  // Card 4 makes the stack of 11 three cards high, and 17 and 16 do the same for 24. Joining those
  // two would make six.
  put(4, 11), put(17, 24), put(16, 24);
  EXPECT_FALSE(put(24, 11)) << "three on three";

  put(3, 32);
  const Table::Move move = *put(3, 5);  // any card of a stack moves all of it
  EXPECT_THAT(move.completed, ElementsAre(11, 5, 4, 32, 3));
  // The two cards of 32 leave one column and the three of 11 leave another, so a card is uncovered
  // in both.
  EXPECT_THAT(move.turnedUp, ElementsAre(31, 10));
  EXPECT_EQ(table.Cards()[3].place, (Vec2{-450, -330}));
  EXPECT_FALSE(put(51, 11)) << "a finished hand";

  // Above a column, out of reach of its open card: there are now two stacks in it.
  EXPECT_THAT(table.Drop(24, Table::TopOf(6) + Vec2{0, 40})->turnedUp, ElementsAre(23));
  // The drop was 40 units too high, and the stack still settles exactly on the column's top.
  EXPECT_EQ(table.Cards()[24].place, Table::TopOf(6));
  EXPECT_THAT(table.StackOf(51)->cards, ElementsAre(51));
}

TEST(Poker, RandomGamesAlwaysHaveAMoveOrAnEnd) {
  Random random;
  std::vector<PokerCard> deck = CreateListAllCards();
  for (int game = 0; game < 1000; ++game) {
    random.Shuffle(deck);
    Table table(deck);
    // Each drop found turns up a card or removes a stack, so the loop must come to an end.
    while (!table.IsOver()) {
      const std::optional<Drop> drop = FindDrop(table, random);
      ASSERT_TRUE(drop) << "game " << game;
      table.Drop(drop->card, drop->at);
    }
  }
}

using PokerWindow = TableGameTest<PokitaireMinigame>;

TEST_F(PokerWindow, IsPlayedByDraggingTicksItsTasksAndClosesAtTheEnd) {
  OpenFromDebugList("Pokitaire");
  const auto placeOf = [](Table::CardId card) { return Rules().Cards()[card].place; };
  Drag(placeOf(5), {0, -150});
  Advance(0.6f);
  // Let go over no target, the card must have gone back to its place.
  EXPECT_EQ(FindShown("Cards/05")->Position(), placeOf(5));

  Drag(placeOf(5), placeOf(11));
  GameRandom().Seed(1);
  TouchNamed(engine, "ButtonReset");  // while a card turns
  Advance(1);
  // The card had just been joined to another, so a stack of one shows that the reset dealt anew
  // despite the turn in progress.
  EXPECT_EQ(Rules().StackOf(5)->cards.size(), 1u);

  for (int move = 0; move < 40; ++move) {
    // A new drag has to wait until the cards of the last one have settled.
    Advance(0.7f);
    const auto [from, to] = BestJoin(Rules());
    Drag(placeOf(from), placeOf(to));
  }
  ASSERT_TRUE(Rules().IsOver());
  EXPECT_TRUE(Rules().WasMade(PokerHand::TwoPairs));
  std::size_t row = 0;
  for (const PokerTask& task : kPokerTasks) {
    // The rows of the list stand in the order of `kPokerTasks`, and a tick may show just for the
    // hands that were made.
    EXPECT_EQ(FindShown("Tasks")->Child(row++)->Child("tickgreen")->IsActive(),
              Rules().WasMade(task.hand));
  }
  EXPECT_TRUE(AdvanceUntil([] { return !IsOpen(); }, 0.2f));
}

}  // namespace
}  // namespace minigames
