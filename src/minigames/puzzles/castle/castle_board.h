#pragma once

#include "minigames/puzzles/castle/castle_rules.h"
#include "minigames/puzzles/puzzle_board.h"

namespace minigames {

// The castle's puzzle: rooms on the left, clue cards on the right.
class CastleBoard : public PuzzleBoard {
 public:
  void Created() override;
  void Fields(FieldVisitor& field) override;

  static Vec2 PlaceOf(BoardPos room);

 private:
  bool LoadLevel(int level) override;
  void Build() override;
  void FitCards();
  Object* MakeCard(const CastleRuleData& clue);
  Object& ItemIn(BoardPos room) const;

  void Press(Vec2 at) override;
  void Move(Vec2 at) override;
  void Release(Vec2 at) override;
  void OnSlotClicked(BoardPos room);
  void Select(std::optional<BoardPos> room);
  void CheckWinCondition();

  std::optional<std::size_t> CardAt(Vec2 at) const;
  void Explain(std::optional<std::size_t> card);

  std::vector<SpriteRef> _itemsSprites;
  std::vector<Ref<Object>> _items;  // by id; the same for all levels

  std::shared_ptr<const CastleLevelData> _level;
  CastleRules _rules;
  std::vector<Ref<Object>> _cards;
  std::optional<BoardPos> _selected;
  std::optional<std::size_t> _explained;
};

std::string FormRuleDescription(const CastleRuleData& clue);

}  // namespace minigames
