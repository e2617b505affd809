#pragma once

#include "minigames/puzzles/puzzle_board.h"
#include "minigames/puzzles/wire/wire_rules.h"

namespace minigames {

// The river's puzzle: ropes between floats and posts, and lilies that bloom beneath them.
class WireRevudeBoard : public PuzzleBoard {
 private:
  bool LoadLevel(int level) override;
  void Build() override;
  void Press(Vec2 at) override;
  void Move(Vec2 at) override;
  void Release(Vec2 at) override;
  void ShowWires();
  void ShowAim(std::size_t aim);

  std::shared_ptr<const WireRevudeLevelData> _level;
  WireRules _rules;
  std::vector<Ref<Object>> _aims, _joints, _lines;
  std::optional<std::size_t> _drag;
  Vec2 _grip;  // from the finger to that joint
};

}  // namespace minigames
