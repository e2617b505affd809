#pragma once

#include "minigames/arcade/poker/pokitaire_card_manager.h"
#include "minigames/puzzles/puzzle_board.h"

namespace minigames {

// The card table: the list of hands to make, the seven columns, and below them the hands made. The
// game closes its window when it is over.
class PokitaireMinigame : public PuzzleBoard {
 public:
  void Created() override;

  const PokitaireCardManager& Rules() const { return _rules; }
  void Loose();  // ends the game

 private:
  using CardId = PokitaireCardManager::CardId;

  bool LoadLevel(int) override { return true; }
  void Build() override;

  void Press(Vec2 at) override;
  void Move(Vec2 at) override;
  void Release(Vec2 at) override;
  std::optional<CardId> CardAt(Vec2 at) const;

  Routine Settle(std::vector<CardId> dropped, std::optional<PokitaireCardManager::Move> move);
  Routine WaitAndLoose();
  void Flip(CardId card);
  void ShowFace(CardId card);
  void SendToBottom(const std::vector<CardId>& hand);
  void SetTaskNumber(std::size_t task, int count);
  void Announce(PokerHand hand);

  PokitaireCardManager _rules;
  std::vector<Ref<Object>> _cards;  // by their ids
  std::vector<Ref<Object>> _tasks;
  std::vector<CardId> _dragged;
  bool _isSettling = false;  // no card can be picked up
};

}  // namespace minigames
