/*
 * Declares a puzzle board that keeps the level as shared, read-only data beside the rules object,
 * which holds the changing state of play, so restarting the rules leaves the level untouched.
 */
#pragma once

#include "minigames/puzzles/difference/difference_rules.h"
#include "minigames/puzzles/puzzle_board.h"

namespace minigames {

// The village's spot-the-difference puzzle.
class DifferenceBoard : public PuzzleBoard {
 public:
  static Vec2 PlaceOfCopy(int copy);

 private:
  bool LoadLevel(int level) override;
  void Build() override;
  Object* AddThing(const DifferenceLevel::Thing& thing, int copy);
  void Press(Vec2 at) override;
  void UpdateCountText();

  std::shared_ptr<const DifferenceLevel> _level;
  DifferenceRules _rules;
  std::vector<Ref<Object>> _spots;
};

}  // namespace minigames
