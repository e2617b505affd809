#pragma once

#include <optional>
#include <set>
#include <span>
#include <vector>

#include "engine/basics/math.h"
#include "minigames/arcade/poker/poker_hand.h"

namespace minigames {

// The rules of poker solitaire: face-up cards are put together into stacks, and a stack of five
// leaves the table as a hand. A card's id is its index in the deck, dealt column by column.
class PokitaireCardManager {
 public:
  using CardId = std::size_t;
  static constexpr int kColumns = 7;
  static constexpr float kReach = 70;  // of a drop

  struct Card {
    PokerCard face;
    int column = 0, row = 0;  // as dealt
    Vec2 place;
    bool isFaceUp = false;
  };
  struct Stack {
    std::vector<CardId> cards;  // from the lowest
    int column = 0;
  };
  struct Move {
    std::vector<CardId> turnedUp;
    std::vector<CardId> completed;  // the five of a hand, if one was made
    PokerHand hand = PokerHand::Nothing;
  };

  PokitaireCardManager() = default;
  explicit PokitaireCardManager(const std::vector<PokerCard>& deck);

  static Vec2 TopOf(int column);
  const std::vector<Card>& Cards() const { return _cards; }
  const std::vector<Stack>& Stacks() const { return _stacks; }  // those that can be moved
  const Stack* StackOf(CardId card) const;                      // null: face down, or in a hand
  bool WasMade(PokerHand hand) const { return _made.contains(hand); }
  bool IsOver() const;

  // Drops the stack of `card` with its lowest card at `at`. Nullopt if it goes back.
  std::optional<Move> Drop(CardId card, Vec2 at);

 private:
  Stack* NearestStack(Vec2 at, const Stack& dragged);
  bool CanJoinAny() const;
  std::optional<Move> PutOnColumn(Stack& stack, Vec2 at);
  Move Join(Stack& dragged, Stack& target);
  void Complete(const Stack& stack, Move& move);
  void Lay(const Stack& stack, Vec2 from, float step);
  void TurnUp(CardId card);
  void Uncover(CardId moved, Move& move);

  std::vector<Card> _cards;
  std::vector<Stack> _stacks;
  std::set<PokerHand> _made;
  int _hands = 0;
};

// Whether to give up on stacks of these sizes, once all cards are face up.
bool CheckNoMoves(std::span<const std::size_t> sizes);

}  // namespace minigames
