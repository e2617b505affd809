#pragma once

#include "minigames/arcade/bloomsday/bloomsday_rules.h"
#include "minigames/puzzles/puzzle_board.h"

namespace minigames {

// The flower bed, and beside it the pot with the flower to plant next. A short tap plants; a
// longer touch only marks the plot. The game closes its window when the bed is full.
class BloomsdayMinigame : public PuzzleBoard {
 public:
  void Created() override;

  static Vec2 PlaceOf(BoardPos plot);
  const BloomsdayRules& Rules() const { return _rules; }

 private:
  enum class State { Growing, Ready, Aiming };

  bool LoadLevel(int) override { return true; }
  void Build() override;

  void Press(Vec2 at) override;
  void Move(Vec2 at) override;
  void Release(Vec2 at) override;

  Routine Plant(BoardPos at);
  void ShowMatch(const BloomsdayRules::Planting& planting);
  Routine GrowAfter(float seconds, bool withSound);
  void ShowPlot(BoardPos at, const BloomsdayPlot& plot);
  void ShowBed();
  SpriteRef Flower(int kind) const;
  void PlayAt(std::string_view effect, BoardPos at);

  BloomsdayRules _rules;
  State _state = State::Growing;
  Grid<Ref<Object>> _plots{BloomsdayRules::kSide, BloomsdayRules::kSide};
  Grid<BloomsdayPlot> _shown;
  Ref<Object> _marker, _nextFlower;
  DelayedCall _tapTime;  // runs while a release would still be a tap
};

}  // namespace minigames
