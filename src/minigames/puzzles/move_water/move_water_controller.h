#pragma once

#include <optional>

#include "minigames/puzzles/move_water/move_water_rules.h"
#include "minigames/puzzles/puzzle_board.h"

namespace minigames {

// The watermill's puzzle. A hex is dragged onto another, or tapped and then placed by a second tap.
class MoveWaterController : public PuzzleBoard {
 public:
  void Step(float seconds) override;

  const MoveWaterRules& Rules() const { return _rules; }
  Vec2 PlaceOf(std::size_t hex) const;

 private:
  bool LoadLevel(int level) override;
  void Build() override;
  Object* MakeHex(std::size_t index);
  void AddPipe(Object& hex, std::size_t color, unsigned sides);

  void Press(Vec2 at) override;
  void Move(Vec2 at) override;
  void Release(Vec2 at) override;
  std::optional<std::size_t> HexAt(Vec2 at) const;
  void PickUp(std::size_t hex);
  void AimAt(Vec2 at);
  void PutDown();
  void FlyHome(std::size_t hex);
  Routine LevelPassed();

  std::shared_ptr<const MoveWaterLevel> _level;
  MoveWaterRules _rules;
  std::vector<Ref<Object>> _hexes;  // in the order of the rules
  std::optional<std::size_t> _carried, _target;
  double _pressTime = -1;
  double _flightEnd = 0;
};

}  // namespace minigames
