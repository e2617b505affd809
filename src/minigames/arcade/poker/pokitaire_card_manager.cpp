#include "minigames/arcade/poker/pokitaire_card_manager.h"

#include <algorithm>
#include <utility>

namespace minigames {
namespace {

constexpr int kDealt[PokitaireCardManager::kColumns] = {6, 6, 6, 7, 8, 9, 10};
constexpr std::size_t kHandSize = 5;
constexpr int kHandsInAGame = 10;

constexpr Vec2 kFirstColumn{-375, 96}, kFirstHand{-450, -250};
constexpr float kColumnPitch = 125, kHandPitch = 100;
constexpr float kDealtStep = 5, kStackStep = 25, kHandStep = 20;  // from a card down to the next

}  // namespace

bool CheckNoMoves(std::span<const std::size_t> sizes) {
  const auto has = [&](std::size_t size) { return std::ranges::count(sizes, size) > 0; };
  if (has(1)) return std::ranges::count(sizes, std::size_t{1}) == 1 && !has(2) && !has(4);
  return !sizes.empty() && !(has(2) && has(3));
}

PokitaireCardManager::PokitaireCardManager(const std::vector<PokerCard>& deck) {
  for (int column = 0; column < kColumns; ++column) {
    for (int row = 0; row < kDealt[column]; ++row) {
      const Vec2 place = TopOf(column) - Vec2{0, kDealtStep * static_cast<float>(row)};
      _cards.push_back({deck[_cards.size()], column, row, place});
    }
    TurnUp(_cards.size() - 1);
  }
}

Vec2 PokitaireCardManager::TopOf(int column) {
  return kFirstColumn + Vec2{kColumnPitch * static_cast<float>(column), 0};
}

const PokitaireCardManager::Stack* PokitaireCardManager::StackOf(CardId card) const {
  for (const Stack& stack : _stacks) {
    if (std::ranges::count(stack.cards, card) > 0) return &stack;
  }
  return nullptr;
}

bool PokitaireCardManager::IsOver() const {
  if (_hands == kHandsInAGame) return true;
  std::vector<std::size_t> sizes;
  for (const Stack& stack : _stacks) sizes.push_back(stack.cards.size());
  return std::ranges::all_of(_cards, &Card::isFaceUp) && CheckNoMoves(sizes);
}

// ---- Where a stack lands

std::optional<PokitaireCardManager::Move> PokitaireCardManager::Drop(CardId card, Vec2 at) {
  const Stack* found = StackOf(card);
  if (!found) return std::nullopt;
  Stack& dragged = _stacks[static_cast<std::size_t>(found - _stacks.data())];
  Stack* target = NearestStack(at, dragged);
  if (target && target->cards.size() + dragged.cards.size() <= kHandSize) {
    return Join(dragged, *target);
  }
  // If no stacks can be joined, one must be moved aside: a near stack mustn't block that.
  if (target && CanJoinAny()) return std::nullopt;
  return PutOnColumn(dragged, at);
}

PokitaireCardManager::Stack* PokitaireCardManager::NearestStack(Vec2 at, const Stack& dragged) {
  Stack* nearest = nullptr;
  float reach = kReach;
  for (Stack& stack : _stacks) {
    if (&stack == &dragged) continue;
    for (const CardId card : stack.cards) {
      const float distance = Distance(at, _cards[card].place);
      if (distance <= reach) reach = distance, nearest = &stack;
    }
  }
  return nearest;
}

bool PokitaireCardManager::CanJoinAny() const {
  for (const Stack& a : _stacks) {
    for (const Stack& b : _stacks) {
      if (&a != &b && a.cards.size() + b.cards.size() <= kHandSize) return true;
    }
  }
  return false;
}

std::optional<PokitaireCardManager::Move> PokitaireCardManager::PutOnColumn(Stack& stack, Vec2 at) {
  std::optional<int> nearest;
  float reach = kReach;
  for (int column = 0; column < kColumns; ++column) {
    const float distance = Distance(at, TopOf(column));
    if (column != stack.column && distance <= reach) reach = distance, nearest = column;
  }
  if (!nearest) return std::nullopt;
  stack.column = *nearest;
  Lay(stack, TopOf(*nearest), kStackStep);
  Move move;
  Uncover(stack.cards.front(), move);
  return move;
}

// ---- What follows

PokitaireCardManager::Move PokitaireCardManager::Join(Stack& dragged, Stack& target) {
  const CardId moved = dragged.cards.front(), lowest = target.cards.front();
  for (const CardId card : std::exchange(dragged.cards, {})) target.cards.push_back(card);
  Lay(target, _cards[lowest].place, kStackStep);

  Move move;
  if (target.cards.size() == kHandSize) {
    Complete(target, move);
    move.completed = std::exchange(target.cards, {});
  }
  std::erase_if(_stacks, [](const Stack& stack) { return stack.cards.empty(); });
  Uncover(moved, move);
  if (!move.completed.empty()) Uncover(lowest, move);
  return move;
}

void PokitaireCardManager::Complete(const Stack& stack, Move& move) {
  std::vector<PokerCard> five;
  for (const CardId card : stack.cards) five.push_back(_cards[card].face);
  move.hand = GetCombination(five);
  _made.insert(move.hand);
  Lay(stack, kFirstHand + Vec2{kHandPitch * static_cast<float>(_hands++), 0}, kHandStep);
}

void PokitaireCardManager::Lay(const Stack& stack, Vec2 from, float step) {
  for (const CardId card : stack.cards) {
    _cards[card].place = from;
    from.y -= step;
  }
}

void PokitaireCardManager::TurnUp(CardId card) {
  _cards[card].isFaceUp = true;
  _stacks.push_back({{card}, _cards[card].column});
}

void PokitaireCardManager::Uncover(CardId moved, Move& move) {
  if (_cards[moved].row == 0 || _cards[moved - 1].isFaceUp) return;
  TurnUp(moved - 1);
  move.turnedUp.push_back(moved - 1);
}

}  // namespace minigames
