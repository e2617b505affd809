#pragma once

#include <string>
#include <vector>

#include "story/tips/tutorial_tip.h"

std::vector<Ref<TutorialTip>> TipsOnScreen();  // some ids only hold other tips back

// Checks during play that a bright screen responds, and that a dark one has a text and something
// lit that responds.
class Manners {
 public:
  // Call each frame. Returns a fault once it has lasted too long, and only once.
  std::string Look(float seconds);

 private:
  std::string _fault;
  float _lasts = 0, _sinceLook = 0;
  bool _isTold = false;
};
