#pragma once

#include <optional>

#include "minigames/arcade/arcade_board.h"
#include "minigames/arcade/munch/munch_rules.h"
#include "minigames/arcade/munch/munch_score.h"
#include "minigames/arcade/munch/roviv_arazi_slot.h"

namespace minigames {

// Munch match: the table under the kitchen's hatch, where a hand changes the order. A pair is
// served by tapping both of its foods, or by dragging from one to the other.
class RovivAraziMinigame : public ArcadeBoard {
 public:
  RovivAraziMinigame() : ArcadeBoard(EMinigameType::RovivArazi) {}

  void Created() override;
  void Step(float seconds) override;
  void PointerDown(const PointerEvent& event) override;
  void PointerUp(const PointerEvent&) override;

  static Vec2 PlaceOf(BoardPos plate);
  Object& Field() const { return *_field; }
  const MunchRules& Rules() const { return _rules; }
  const MunchScore& Score() const { return _score; }

 private:
  void StartRun() override;

  BoardPos PlateAt(Vec2 screen) const;
  void Select(std::optional<BoardPos> plate);
  bool TryToServe(BoardPos second);

  Routine Boom(BoardPos a, BoardPos b);
  Routine Loose();
  void Eat(BoardPos at);
  void DropRows(const std::vector<int>& removedRows);
  void AddFood(BoardPos at, float heightAbove);
  void ShowNapkins();

  void AddToChain(BoardPos a, BoardPos b);
  Routine BreakChain(MunchChain broken);
  void ShowChain();

  Routine ChangeOrder();
  void AddPoints(int points, Vec2 from);
  void ShowScore();

  MunchRules _rules;
  MunchScore _score;
  MunchChain _chain;

  std::optional<BoardPos> _selected;
  bool _isDragging = false;  // the press that selected it is still held
  bool _isServing = false;   // ignores input; stays true when the run is over

  Ref<Object> _field;
  Grid<Ref<RovivAraziSlot>> _plates{MunchRules::kColumns, MunchRules::kRows};
  Grid<Ref<Object>> _foods{MunchRules::kColumns, MunchRules::kRows};
  RoutineHandle _changingOrder;
};

}  // namespace minigames
