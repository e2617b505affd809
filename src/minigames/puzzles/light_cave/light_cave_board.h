/*
 * Declares the board that shows a LightCaveLevelData and passes presses on to LightCaveRules.
 */
#pragma once

#include "engine/time/tween.h"
#include "minigames/puzzles/light_cave/light_cave_rules.h"
#include "minigames/puzzles/puzzle_board.h"

namespace minigames {

// The cave's puzzle.
class LightCaveBoard : public PuzzleBoard {
 public:
  static Vec2 GetPositionOfSlot(BoardPos cell);

 private:
  struct Shown {
    Ref<Object> object;
    Tween turn = {};
  };

  bool LoadLevel(int level) override;
  void Build() override;
  void ShowSolution() override;
  void Press(Vec2 at) override;
  void ShowTurn(std::size_t mirror);
  void UpdateBeams();
  void AddBeam(Vec2 from, Vec2 to);
  void CheckWinCondition();

  std::shared_ptr<const LightCaveLevelData> _level;
  LightCaveRules _rules;
  // In the order of the level's CaveObjects; an index found here is passed unchanged to the rules.
  std::vector<Shown> _objects;
};

}  // namespace minigames
