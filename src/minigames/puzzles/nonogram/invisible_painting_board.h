#pragma once

#include "data/game_enums.h"
#include "minigames/puzzles/nonogram/nonogram_rules.h"
#include "minigames/puzzles/puzzle_board.h"

namespace minigames {

// A nonogram. Its template decides whether it is the gate's or the village painter's.
class InvisiblePaintingBoard : public PuzzleBoard {
 public:
  void Fields(FieldVisitor& field) override;

  Vec2 PlaceOf(BoardPos cell) const;  // clues have negative cells

 private:
  bool LoadLevel(int level) override;
  void Build() override;
  void AddCell(BoardPos cell);
  void AddClues(std::size_t line);
  void ShowSolution() override;

  void Press(Vec2 at) override;
  void Move(Vec2 at) override;
  void Release(Vec2 at) override;
  std::optional<BoardPos> CellAt(Vec2 at) const;
  void ShowChange(BoardPos cell);
  void ShowMark(BoardPos cell, bool isMarked);
  void UpdateDigits(std::size_t line);

  EMinigameType _kind = EMinigameType::Glyphs;  // whose levels it plays
  Vec2 _room;
  Color _markColor;
  std::vector<Color> _digitColors;  // by the state of their line
  bool _hasLineSounds = false;

  std::shared_ptr<const InvisiblePaintingLevelData> _level;
  NonogramRules _rules;
  BoardPos _depth;  // of the clues
  Grid<Ref<Object>> _cells;
  std::vector<std::vector<Ref<Object>>> _digits;  // by line
  Vec2 _lastTouch;
};

}  // namespace minigames
