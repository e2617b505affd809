#pragma once

#include "engine/time/tween.h"
#include "minigames/puzzles/pipes/pipes_rules.h"
#include "minigames/puzzles/puzzle_board.h"

namespace minigames {

// The gardener's puzzle in the village. A tap turns a pipe, and a loose one can be dragged.
class PipesBoard : public PuzzleBoard {
 public:
  const PipesRules& Rules() const { return _rules; }
  Vec2 PlaceOf(BoardPos cell) const;

 private:
  struct Piece {
    Ref<Object> object;
    Tween turn = {};
  };

  bool LoadLevel(int level) override;
  void Build() override;
  void AddPiece(BoardPos cell);

  void Press(Vec2 at) override;
  void Move(Vec2 at) override;
  void Release(Vec2 at) override;
  Vec2 InCells(Vec2 at) const;
  void Turn(BoardPos cell);
  void Drop(BoardPos from, Vec2 at);
  void CheckWinCondition();
  Routine RunWater();

  std::shared_ptr<const PipesLevelData> _level;
  PipesRules _rules;
  Grid<Piece> _pieces;
  std::optional<BoardPos> _grip;
};

}  // namespace minigames
