/*
 * Declares the lock's board, which keeps the objects on screen in step with the colours and
 * tumblers held by LockpickingRules.
 */
#pragma once

#include "app/events/event.h"
#include "minigames/puzzles/lockpicking/lockpicking_rules.h"
#include "minigames/puzzles/puzzle_board.h"

namespace minigames {

// The lock of a treasure chest.
class LockpickingBoard : public PuzzleBoard {
 public:
  void Created() override;

  const LockpickingRules& Rules() const { return _rules; }
  static Vec2 PlaceOf(BoardPos cell);

 private:
  bool LoadLevel(int level) override;
  void Build() override;
  void AddPiece(BoardPos cell, Vec2 position);
  void ShowTarget();

  void Press(Vec2 at) override;
  void Tap(const Object* piece);
  void RemovePiece(BoardPos cell);
  Routine CorrectMatch();
  void MoveSpring(int row);
  void LetRowsFall(const std::vector<int>& emptied);

  std::shared_ptr<const LockpickingLevelData> _level;
  LockpickingRules _rules;
  // Same cells as the rules' Pieces(); null where a piece has been removed.
  Grid<Ref<Object>> _pieces;
  std::vector<Ref<Object>> _springs;  // by row; null without a tumbler
  // At most one settling routine is current: a new match stops the last one before it starts its
  // own.
  RoutineHandle _settling;
  EventListener _events;
};

}  // namespace minigames
