#pragma once

#include <optional>

#include "board/cheats/move_chooser.h"

class Engine;

// Plays the level on the screen by touches, one action at a time. It keeps no reference to the
// board, as any touch may end the scene.
class LevelHands {
 public:
  LevelHands(Engine& engine, Random& random, MoveChooser::Aim aim)
      : _engine(engine), _random(random), _aim(aim) {}

  static MatchBoard* BoardOnScreen();  // null outside a level
  bool Act(MatchBoard& board);         // false when there is nothing to do just now

 private:
  bool FollowLesson(MatchBoard& board);
  bool TouchOnMap(BoardPos place);
  bool OpenSomething(MatchBoard& board);
  bool UsePowerUp(MatchBoard& board, const CellList& goals);
  bool Touch(MatchBoard& board, BoardPos at);

  Engine& _engine;
  Random& _random;
  MoveChooser::Aim _aim;
};
