#pragma once

#include "minigames/puzzles/bridge_builder/bridge_builder_rules.h"
#include "minigames/puzzles/puzzle_board.h"

namespace minigames {

// The puzzle of broken bridges and of the waterfall.
class BridgeBuilderMinigame : public PuzzleBoard {
 public:
  void Fields(FieldVisitor& field) override;

  const BridgeBuilderRules& Rules() const { return _rules; }
  static Vec2 PlaceOf(BoardPos cell);

 private:
  bool LoadLevel(int level) override;
  void Build() override;
  void ShowTile(BoardPos cell);

  void Press(Vec2 at) override;
  void Move(Vec2 at) override;
  void Release(Vec2 at) override;
  std::optional<BoardPos> GetSlot(Vec2 at) const;
  void ChangeSprite(BoardPos cell);
  void Wobble(BoardPos cell, int passes);
  void ShowBareBridge();

  std::vector<SpriteRef> _items;  // by a tile's kind
  Ref<Object> _net;               // shows the rectangle

  std::shared_ptr<const BridgeBuilderLevelData> _level;
  BridgeBuilderRules _rules;
  Grid<Ref<Object>> _planks, _tiles;
  std::optional<BoardPos> _start;
  BoardPos _end;
};

}  // namespace minigames
