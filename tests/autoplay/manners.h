#pragma once

#include <string>
#include <vector>

#include "story/tips/tutorial_tip.h"

std::vector<Ref<TutorialTip>> TipsOnScreen();  // some ids only hold other tips back

// A bright screen answers, and a dark one has words and something lit that answers. Holds the game
// to it while somebody plays.
class Manners {
 public:
  // Each frame. What is wrong, once it has lasted for too long; each fault is told once.
  std::string Look(float seconds);

 private:
  std::string _fault;
  float _lasts = 0, _sinceLook = 0;
  bool _isTold = false;
};
