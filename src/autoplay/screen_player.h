#pragma once

#include <functional>
#include <string>

#include "autoplay/level_hands.h"

std::string Situation();     // where the player is, for the log
bool SayNo(Engine& engine);  // closes or declines whatever is open

// Plays the game as a person does, with nothing but what is on the screen: follows the tips,
// answers the windows, wins levels and puzzles, and builds the village.
class ScreenPlayer {
 public:
  ScreenPlayer(Engine& engine, std::uint64_t seed, MoveChooser::Aim aim = MoveChooser::Aim::Runes)
      : _engine(engine), _random(seed), _aim(aim), _hands(engine, _random, aim) {}

  // Returns false, after logging the situation, if it gets stuck.
  bool PlayUntil(const std::function<bool()>& isThere);
  void Act();  // one touch, or a moment of looking

 private:
  bool FollowTip();
  bool AnswerWindow();
  bool PlayPuzzle();
  bool TendVillage();
  bool ReadOn();

  Engine& _engine;
  Random _random;
  MoveChooser::Aim _aim;
  LevelHands _hands;
  int _looks = 0;   // in a row, without a touch
  int _inVain = 0;  // touches and looks since its last progress
};
