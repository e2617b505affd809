#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace minigames {

struct PokerCard {
  int suit = 0;   // 0 to 3
  int value = 2;  // 2 to 14; an ace is only ever high

  std::string Name() const;  // of its picture: "x10", "bq"
};

std::vector<PokerCard> CreateListAllCards();  // suit by suit, each from its lowest value

// In rising rank.
enum class PokerHand {
  Nothing = -1,
  OnePair,
  TwoPairs,
  ThreeOfAKind,
  Straight,
  Flush,
  FullHouse,
  FourOfAKind,
  StraightFlush,
  RoyalStraight,
  RoyalFlush,
};

PokerHand GetCombination(std::span<const PokerCard> five);

// The hands that the player is asked to make, in the order of the list on the board.
struct PokerTask {
  PokerHand hand;
  std::string_view title;  // a text's key
};
inline constexpr PokerTask kPokerTasks[] = {
    {PokerHand::TwoPairs, "Poker.TwoPairs"},
    {PokerHand::ThreeOfAKind, "Poker.ThreeOfAKind"},
    {PokerHand::Straight, "Poker.Straight"},
    {PokerHand::Flush, "Poker.Flush"},
    {PokerHand::FullHouse, "Poker.FullHouse"},
    {PokerHand::FourOfAKind, "Poker.FourOfAKind"},
    {PokerHand::StraightFlush, "Poker.StraightFlush"},
    {PokerHand::RoyalStraight, "Poker.RoyalStraight"},
    {PokerHand::RoyalFlush, "Poker.RoyalFlush"},
};

}  // namespace minigames
