#pragma once

#include <memory>

#include "board/cell.h"
#include "board/steps/timed_step.h"

class MatchBoard;

// A power-up at work on the board: a step of the board's `PowerUpWorker`.
class PowerUpsBase : public TimedStep {
 public:
  // Null while the player can't play. Power-ups that aren't aimed ignore `at`.
  static std::shared_ptr<PowerUpsBase> Create(PowerUpType type, BoardPos at, MatchBoard& board);

  // What a power-up can be aimed at, and which cells it takes from there.
  static bool CanAimAt(PowerUpType type, MatchBoard& board, const Cell* cell);
  static CellList CellsTakenAt(PowerUpType type, MatchBoard& board, BoardPos at);

  // Whether the cell has a chip in play that nothing holds
  static bool CanGetCell(MatchBoard& board, const Cell* cell);

  // Uses up its charge.
  static void Spend(PowerUpType type, MatchBoard& board);
  // The picture at the pointer
  static void AttachPowerUpCursor(PowerUpType type);
  static void DetachPowerUpCursor(PowerUpType type);

  PowerUpsBase(PowerUpType type, float seconds, BoardPos at, MatchBoard& board)
      : TimedStep(seconds), _type(type), _pos(at), _board(board) {}

  void Start() override;
  // The player touches a cell while the power-up works. Returns true if that was meant for it.
  virtual bool OnMouseDown(Cell&) { return false; }

 protected:
  void ReportUse() const;  // the power-up bar gets its button back

  const PowerUpType _type;
  const BoardPos _pos;
  MatchBoard& _board;
};

// A power-up that lasts for a while. It pauses with the level, like its badge.
class LastingPowerUp : public PowerUpsBase {
 public:
  LastingPowerUp(PowerUpType type, BoardPos at, MatchBoard& board)
      : PowerUpsBase(type, kTime, at, board) {}

  void Start() override;
  void Update(float seconds) override;

 private:
  static constexpr float kTime = 15;
};
