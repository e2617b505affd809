#include "minigames/arcade/poker/poker_hand.h"

#include <algorithm>
#include <map>

namespace minigames {
namespace {

constexpr std::string_view kSuits = "xcpb";
constexpr std::string_view kValuesAboveTen = "jkqa";  // picture "k" shows the queen, "q" the king
constexpr int kLowest = 2, kTen = 10, kAce = 14;

}  // namespace

std::string PokerCard::Name() const {
  const std::string letter(1, kSuits[static_cast<std::size_t>(suit)]);
  if (value <= kTen) return letter + std::to_string(value);
  return letter + kValuesAboveTen[static_cast<std::size_t>(value - kTen - 1)];
}

std::vector<PokerCard> CreateListAllCards() {
  std::vector<PokerCard> deck;
  for (int suit = 0; suit < std::ssize(kSuits); ++suit) {
    for (int value = kLowest; value <= kAce; ++value) deck.push_back({suit, value});
  }
  return deck;
}

PokerHand GetCombination(std::span<const PokerCard> five) {
  using enum PokerHand;
  std::map<int, int> counts;  // by value
  int most = 0;
  for (const PokerCard& card : five) most = std::max(most, ++counts[card.value]);
  const int lowest = counts.begin()->first, highest = counts.rbegin()->first;
  const bool isRun = most == 1 && highest - lowest == 4;
  const bool isOneSuit =
      std::ranges::count(five, five.front().suit, &PokerCard::suit) == std::ssize(five);

  if (isRun && lowest == kTen) return isOneSuit ? RoyalFlush : RoyalStraight;
  if (isRun) return isOneSuit ? StraightFlush : Straight;
  if (counts.size() == 2) return most == 4 ? FourOfAKind : FullHouse;
  if (isOneSuit) return Flush;
  if (counts.size() == 3) return most == 3 ? ThreeOfAKind : TwoPairs;
  return most == 2 ? OnePair : Nothing;
}

}  // namespace minigames
