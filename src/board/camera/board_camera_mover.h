#pragma once

#include "app/events/event.h"
#include "board/board_types.h"
#include "engine/scene/component.h"

class MatchBoard;

// The camera's drift toward the place where the player matches chips: each match gives it a
// push, which dies away.
struct CameraDrift {
  Vec2 impulse;          // world units per fixed step
  float _step = 0.975f;  // the fraction left after each fixed step

  void Push(BoardPos camera, BoardPos match, float speed = 1);
  void Decay() { impulse = impulse * _step; }
  bool HasEnded() const { return impulse.Length() <= 0.002f; }
};

// Lets its camera drift toward the player's matches, unless something else controls the view.
class BoardCameraMover : public Component {
 public:
  void Created() override;
  void Step(float seconds) override;
  void FixedStep() override { _drift.Decay(); }

  void StopMoving();  // forgets the board

 private:
  void Follow(MatchBoard& board, BoardPos match);

  MatchBoard* _board = nullptr;  // while the camera drifts over it
  CameraDrift _drift;
  EventListener _events;
};
